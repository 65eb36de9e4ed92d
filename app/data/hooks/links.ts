import { readHook } from "./readHook"

/** The preview of the first web page in a text. */
export const useGetLinkMeta = readHook("getLinkMeta")
