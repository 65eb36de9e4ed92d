/**
 * Too many texts contain a single letter. In Chinese and Japanese, a single character can be a whole
 * word.
 */
export const isTooShortToSearch = (text: string): boolean =>
  text.length === 1 && !/\p{Ideographic}/u.test(text)
