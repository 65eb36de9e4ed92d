import { readAllHook } from "./readHook"

/** The texts that the viewer has searched for, newest first. */
export const useGetSearchHistory = readAllHook("getSearchHistory")
