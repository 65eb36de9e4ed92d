import { common, isOnline } from "@/foundation"
import { useFormattedDate } from "../../hooks"

/** Returns "Online" or the date of the last visit. */
export const useLastSeen = (lastSeen?: Date | string | null): string | undefined => {
  const date = useFormattedDate(lastSeen)
  if (!lastSeen) return undefined
  return isOnline(lastSeen) ? common.online() : date
}
