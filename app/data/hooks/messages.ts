import { useCallback, useEffect } from "react"
import type { CommentsCount, FeedPost, Message } from "@/data/protocol"
import type { Api } from "@/data/services"
import { hasOtherRecords } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import { readAllHook, readHook } from "./readHook"
import { useApi } from "./useApi"
import { type DataHookResult, type ShouldUpdate, useData, useWithData } from "./useData"

export const useGetMessage = readHook("getMessage")

/** Fetches the message if it isn't stored. */
export const useGetMessageFromServer = readHook("getMessageFromServer")

/** The visible history, newest first. */
export const useGetMessages = readHook("getMessages")

/** Synchronises the messages of a room, for screens that only show the latest ones. */
export const useSyncMessages = ({ roomId }: { roomId: string }): void => {
  const getMessages = useApi("getMessages")
  useEffect(() => {
    const [, fetch] = getMessages({ roomId })
    fetch?.().catch(ignoreUnreachable("fetch the messages of a room"))
  }, [getMessages, roomId])
}

/** The messages of a room that contain the text, newest first. */
export const useSearchMessages = readHook("searchMessages")

/** Only returns messages that were sent. Oldest first. */
export const useGetMessagesByIds = readHook("getMessagesByIds")

export const useGetMessagesWithFiles = readHook("getMessagesWithFiles")

/** The views and payments of a message, by its uuid. */
export const useGetMessageStatistic = readHook("getMessageStatistic")

/** Suggested replies in the medical edition. No screen uses this. */
export const useGetSuggestedMessages = readAllHook("getSuggestedMessage")

/** Drafts of new messages and of edits. */
export const useGetDraftMessages = readHook("getDraftMessages")

export const useGetDraftMessage = (
  room: { roomId?: string | null },
  shouldUpdate?: ShouldUpdate<Results<Message>>,
): Message | undefined => useGetDraftMessages(room, shouldUpdate).data?.[0]

/** The newest messages written by users, without comments. */
export const useGetLastUserMessages = readHook("getLastUserMessages")

/**
 * The newest message written by a user. Updates when there is a newer one, and when the message
 * changes.
 */
export const useGetLastUserMessage = (
  scope: Parameters<typeof useGetLastUserMessages>[0],
  shouldUpdate?: ShouldUpdate<Message>,
): DataHookResult<Message> => {
  const newest = useGetLastUserMessages(scope, hasOtherRecords).data?.[0]
  return useGetMessage({ id: newest?.id }, shouldUpdate)
}

const useUnreadMessages = readHook("getUnreadMessages")

export const useGetUnreadMessagesCounter = (
  scope: Parameters<typeof useUnreadMessages>[0],
): DataHookResult<number> & { data: number } => {
  const result = useUnreadMessages(scope, hasOtherRecords)
  return useWithData(result, result.data?.length ?? 0)
}

/** Returns the current number. It doesn't update when messages arrive. No screen uses this. */
export const useGetUnreadMessagesCounterV2 = (
  scope: Parameters<typeof useUnreadMessages>[0],
): number => useApi("getUnreadMessagesV2")(scope)

const useUnreadMessagesOfRooms = readHook("hasUnreadMessages")

export const useHasUnreadMessages = (
  roomIds: readonly string[],
): DataHookResult<boolean> & { data: boolean } => {
  const result = useUnreadMessagesOfRooms(roomIds, hasOtherRecords)
  return useWithData(result, Boolean(result.data?.length))
}

/** Change `shouldRefetchCommentsCounter` to read the count again. */
export const useGetCommentsCount = (
  message: { uuid?: string | null; shouldRefetchCommentsCounter?: boolean },
  shouldUpdate?: ShouldUpdate<CommentsCount>,
): DataHookResult<CommentsCount> => {
  const { uuid, shouldRefetchCommentsCounter } = message
  const reader = useCallback(
    (api: Api) => {
      const [count] = api.getCommentsCountPerMessage(uuid)
      const counts = api.db.getCollection("CommentsCount")
      return [count, undefined, counts.filtered("uuid == $0", uuid ?? "")] as const
    },
    [uuid],
  )
  return useData(reader, { shouldUpdate, deps: [shouldRefetchCommentsCounter] })
}

/** The numbers of comments on all messages of a room. With `shouldSync`, they are fetched too. */
export const useSyncCommentsCount = (
  room: Parameters<typeof useCommentsCounts>[0] & { uuid?: string | null },
  shouldUpdate?: ShouldUpdate<Results<CommentsCount>>,
) => useCommentsCounts(room, shouldUpdate)

const useCommentsCounts = readHook("getCommentsCount")

/** Posts from rooms that match the viewer's interests. No screen uses this. */
export const useGetFeedPosts = (
  { force }: { force?: boolean } = {},
  shouldUpdate?: ShouldUpdate<Results<FeedPost>>,
  deps?: readonly unknown[],
) => {
  const reader = useCallback((api: Api) => api.getFeedPosts({ force }), [force])
  return useData(reader, { shouldUpdate, deps })
}
