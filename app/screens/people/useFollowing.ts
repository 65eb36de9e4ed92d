import { useState } from "react"
import { useApi, useGetViewer } from "@/data/hooks"
import { failureMessage, UserType } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useAsync } from "@/ui/hooks"

/** The ids of users, or the reason why they could not be loaded. */
export type Loaded = { ids: readonly string[]; error?: string }

/**
 * Loads the people whom the viewer follows, and those who follow the viewer. Guests have neither.
 */
export const useFollowing = () => {
  const getMyFollowings = useApi("getMyFollowings")
  const getMyFollowers = useApi("getMyFollowers")
  const getUsers = useApi("getUsers")
  const viewer = useGetViewer().data
  const isGuest = !viewer || viewer.type === UserType.GUEST
  const [attempt, setAttempt] = useState(0)
  const [lists, , isLoading] = useAsync(async () => {
    if (isGuest) return
    const lists = await Promise.all([getMyFollowings(), getMyFollowers()].map(readIds))
    const [, fetchMissing] = getUsers({ ids: lists.flatMap(({ ids }) => ids) })
    await fetchMissing?.().catch(ignoreUnreachable("fetch the followed people"))
    return lists
    // The number changes when the viewer follows or unfollows somebody, here or on another screen.
  }, [isGuest, viewer?.followingCount, attempt])
  const [followings = NOBODY, followers = NOBODY] = lists ?? []
  return { followings, followers, isLoading, reload: () => setAttempt(attempt + 1) }
}

const NOBODY: Loaded = { ids: [] }

const readIds = async (
  request: Promise<{ data: { content?: string[] | null } }>,
): Promise<Loaded> => {
  try {
    return { ids: (await request).data.content ?? [] }
  } catch (failure) {
    return { ids: [], error: failureMessage(failure) }
  }
}
