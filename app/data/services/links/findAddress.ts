/** Finds the first web address in a text that is not part of a longer word. */
export const findAddress = (text?: string | null): string | undefined =>
  text?.split(/[\n\r ]+/).find(isAddress)

/** Only complete addresses of public hosts. */
const isAddress = (word: string): boolean => {
  const host = ADDRESS.exec(word)?.[1]
  return host !== undefined && (isPublicIPv4(host) || HOST_NAME.test(host))
}

/**
 * Scheme, user, host, port and the rest. The user name must end at the same character as in a
 * browser. Otherwise the host checked here would differ from the one that the browser contacts.
 */
const ADDRESS = /^(?:https?|ftp):\/\/(?:[^\s/?#\\]+@)?([^\s/?#\\@:]+)(?::\d{2,5})?(?:[/?#]\S*)?$/i

const HOST_NAME =
  /^(?:[a-z\d\u00a1-\uffff]+(?:-+[a-z\d\u00a1-\uffff]+)*\.)+[a-z\u00a1-\uffff]{2,}\.?$/i

const isPublicIPv4 = (host: string): boolean => {
  if (!/^(?:(?:0|[1-9]\d{0,2})(?:\.|$)){4}$/.test(host)) return false
  const [first = 0, second = 0, third = 0, last = 0] = host.split(".").map(Number)
  if (first < 1 || first > 223 || second > 255 || third > 255 || last < 1 || last > 254)
    return false
  return !(
    first === 10 ||
    first === 127 ||
    (first === 169 && second === 254) ||
    (first === 192 && second === 168) ||
    (first === 172 && second >= 16 && second <= 31)
  )
}
