import { isRefusal, TIME_TO_ANSWER, within } from "@/platform/http"
import type { Api } from "../Api"
import { fetchTopics } from "../topics/fetchTopics"
import { findTopicNamed } from "../topics/findTopicNamed"

/** Returns the id of the topic with this name. It is only created if there is none yet. */
export const findOrCreateTopic = async (
  api: Api,
  roomId: string,
  name: string,
): Promise<string> => {
  const { db } = api
  const known = findTopicNamed(db, roomId, name)
  if (known) return known.id
  try {
    return (await within(TIME_TO_ANSWER, api.addTopic({ roomId, name }))).data.id
  } catch (failure) {
    if (!isRefusal(failure)) throw failure
    // The topic may exist already: another user has just created it, or the service has created it
    // for an earlier request whose answer was lost.
    await fetchTopics(api, { roomId })
    const existing = findTopicNamed(db, roomId, name)
    if (existing) return existing.id
    throw failure
  }
}
