import { useFormattedDate, useLocale } from "@/data/hooks"
import { common, isOnline } from "@/foundation"

/** Returns "Online" or the date of the last visit. */
export const useLastSeen = (lastSeen?: Date | string | null): string | undefined => {
  const date = useFormattedDate(lastSeen)
  useLocale()
  if (!lastSeen) return undefined
  return isOnline(lastSeen) ? common.online() : date
}
