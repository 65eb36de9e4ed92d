import { readHook } from "./readHook"
import { useApi } from "./useApi"

/** By `<message's uuid>|<content>`. */
export const useGetReaction = readHook("getReaction")

export const useGetReactions = readHook("getReactions")

/** No screen uses this. */
export const useToggleReaction = () => useApi("toggleReaction")
