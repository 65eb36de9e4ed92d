/*
 * An effect pushes the selection screen and gives it a callback. The choice is saved by that
 * callback, not by the hook.
 */
import { useEffect } from "react"
import { groupCategories } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { useApi } from "./useApi"

/** Opens the selection of interests when `enabled` becomes true. The feed is rebuilt afterwards. */
export const useUserInterests = ({ enabled }: { enabled?: boolean }): void => {
  const updateProfile = useApi("updateProfile")
  const removeAllFeedPosts = useApi("removeAllFeedPosts")
  useEffect(() => {
    if (!enabled) return
    Navigation.push("DiscoveryCategory", {
      isInterestsSelection: true,
      groupedCategories: groupCategories(),
      action: async (interests: string[]) => {
        await updateProfile({ interests, interestsUpdated: true })
        // Reached only when the profile has been saved. If that fails, the feed is left as it was.
        removeAllFeedPosts()
      },
    })
  }, [enabled, updateProfile, removeAllFeedPosts])
}
