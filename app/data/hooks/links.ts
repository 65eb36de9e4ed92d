import { readHook } from "./readHook"

/** The preview of the first page that a text names. */
export const useGetLinkMeta = readHook("getLinkMeta")
