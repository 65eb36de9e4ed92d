/**
 * Whether a name has at least one character that people can see. Names can consist of spaces,
 * joiners or blank letters only, and a room with such a name would look like an empty row.
 */
export const hasVisibleText = (name?: string | null): boolean => VISIBLE.test(name ?? "")

/** U+2800 is a braille pattern without dots. */
const VISIBLE = /[^\p{Default_Ignorable_Code_Point}\p{M}\p{Z}\p{C}\u2800]/u
