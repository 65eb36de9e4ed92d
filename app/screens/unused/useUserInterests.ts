/*
 * Sends the user to the category screen and passes it a callback. That screen hands the chosen
 * interests back through `action`, which saves them in the profile.
 */
import { useEffect } from "react"
import { useApi } from "@/data/hooks"
import { failureAlert } from "@/foundation"
import { Navigation } from "@/platform/navigation"

/** Opens the selection of interests when `enabled` becomes true. The feed is rebuilt afterwards. */
export const useUserInterests = ({ enabled }: { enabled?: boolean }): void => {
  const updateProfile = useApi("updateProfile")
  const removeAllFeedPosts = useApi("removeAllFeedPosts")
  useEffect(() => {
    if (!enabled) return
    Navigation.push("DiscoveryCategory", {
      isInterestsSelection: true,
      action: async (interests: string[]) => {
        // The posts are removed after the profile has been saved. If saving fails, the user gets
        // an alert and the old feed stays.
        try {
          await updateProfile({ interests, interestsUpdated: true })
          removeAllFeedPosts()
        } catch (failure) {
          failureAlert(failure)
        }
      },
    })
  }, [enabled, updateProfile, removeAllFeedPosts])
}
