import { readAllHook } from "./readHook"

/** What the viewer searched for, newest first. */
export const useGetSearchHistory = readAllHook("getSearchHistory")
