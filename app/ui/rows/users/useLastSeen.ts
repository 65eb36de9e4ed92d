import { common, isOnline } from "@/foundation"
import { useFormattedDate, useLocale } from "../../hooks"

/** Returns "Online" or the date of the last visit. */
export const useLastSeen = (lastSeen?: Date | string | null): string | undefined => {
  const date = useFormattedDate(lastSeen)
  useLocale()
  if (!lastSeen) return undefined
  return isOnline(lastSeen) ? common.online() : date
}
