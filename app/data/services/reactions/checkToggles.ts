import type { Message } from "@/data/protocol"
import { ignoreUnreachable } from "@/platform/analytics"
import { isRefusal } from "@/platform/http"
import type { Api } from "../Api"
import { storeReactions } from "./storeReactions"
import { toggleBack } from "./toggle"

/**
 * Fetches the reactions to those messages where the service has not confirmed a toggle. The
 * connection was probably lost. Repeating the toggle would undo it if it has arrived.
 */
export const checkToggles = async (api: Api): Promise<void> => {
  const open = api.db.getCollection("Reaction").filtered("toggles > 0").snapshot()
  const rooms = new Map(open.map(({ messageUUID, roomId }) => [messageUUID, roomId]))
  await Promise.all([...rooms].map(([uuid, roomId]) => check(api, uuid, roomId)))
}

/** Fetches the reactions to messages, until the service refuses to tell who has reacted. */
export const fetchReactions = async (
  api: Api,
  messages: readonly Pick<Message, "uuid" | "roomId">[],
): Promise<void> => {
  for (const { uuid, roomId } of messages) if (uuid && !(await check(api, uuid, roomId))) return
}

/** Resolves with false if the service has refused. */
const check = async (api: Api, uuid: string, roomId: string): Promise<boolean> => {
  const { db } = api
  const findOpen = () =>
    db
      .getCollection("Reaction")
      .filtered("messageUUID == $0 AND toggles > 0", uuid)
      .map(({ id, toggles }) => ({ id, toggles }))
  const before = findOpen()
  /** Otherwise the reply may be older than the stored state. */
  const isUnchanged = () => JSON.stringify(findOpen()) === JSON.stringify(before)
  try {
    const { data } = await api.http.getReactedUsers(roomId, uuid)
    if (isUnchanged()) await storeReactions(api, [{ uuid, roomId, reactions: describe(api, data) }])
    return true
  } catch (failure) {
    // Members of channels may not see who has reacted. If the toggle has arrived, opening the topic
    // brings it back.
    const isRefused = isRefusal(failure)
    if (!isRefused) ignoreUnreachable("fetch the reactions to a message")(failure)
    if (isRefused && isUnchanged())
      for (const { id, toggles } of before) for (let i = 0; i < toggles; i++) toggleBack(db, id)
    return !isRefused
  }
}

const describe = ({ currentUser }: Api, usersByReaction: Record<string, string[] | undefined>) =>
  Object.entries(usersByReaction).map(([content, members = []]) => ({
    content,
    count: members.length,
    isMy: members.includes(currentUser?.id ?? ""),
    members,
  }))
