import { useEffect } from "react"
import { groupCategories } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { useApi } from "./useApi"

/** Lets the viewer choose interests when `enabled` becomes true; the feed is then made anew. */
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
        removeAllFeedPosts()
      },
    })
  }, [enabled, updateProfile, removeAllFeedPosts])
}
