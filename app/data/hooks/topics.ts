/*
 * Gives components live data about topics and the actions on them, each bound by name to an
 * operation of `Api`. The exported list hooks spread the caller's argument after their default, so
 * a given `type` replaces `ACTIVE`.
 */
import { TopicsType } from "@/foundation"
import { readHook } from "./readHook"
import { useApi } from "./useApi"

export const useGetTopic = readHook("getTopic")
export const useGetTopicsByIds = readHook("getTopics")
/** No screen uses this. */
export const useGetUnfollowedTopics = readHook("getUnfollowedTopicsByRoom")
/** No screen uses this. */
export const useGetDeletedTopics = readHook("getDeletedTopicsByRoom")

/**
 * Components reach these two through the wrappers below, which fill in `type` and borrow their
 * signatures from here.
 */
const useTopicsOfRoom = readHook("getTopicsByRoom")
const useTopicsOfRooms = readHook("getTopicsByRooms")

/** The default is the active topics. */
export const useGetTopics: typeof useTopicsOfRoom = (argument, shouldUpdate) =>
  useTopicsOfRoom({ type: TopicsType.ACTIVE, ...argument }, shouldUpdate)

/** The default is the active topics. */
export const useGetTopicsByRooms: typeof useTopicsOfRooms = (argument, shouldUpdate) =>
  useTopicsOfRooms({ type: TopicsType.ACTIVE, ...argument }, shouldUpdate)

/**
 * This and the next four return a function and run nothing themselves.
 */
export const useMuteTopic = () => useApi("toggleTopicNotificationsPreferences")
export const useFollowTopic = () => useApi("followTopic")
export const useUnfollowTopic = () => useApi("unfollowTopic")
export const useDeleteTopic = () => useApi("deleteTopic")
export const useRestoreTopic = () => useApi("restoreTopic")
