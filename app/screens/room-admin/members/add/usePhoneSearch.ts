import { useMemo } from "react"
import { useApi } from "@/data/hooks"
import { parsePhoneNumber } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useAsync } from "@/ui/hooks"

/**
 * If the user is searching for a phone number, asks the service whose it is, so that this user
 * appears among the stored ones.
 */
export const usePhoneSearch = (searchText: string) => {
  const getViewerCountryCode = useApi("getViewerCountryCode")
  const getUsersByRecipient = useApi("getUsersByRecipient")
  const phone = useMemo(() => {
    const number = parsePhoneNumber(searchText, getViewerCountryCode())
    return number?.isValid() ? number.number : undefined
  }, [searchText, getViewerCountryCode])
  const [searched] = useAsync(async () => {
    // Without an answer, the number can still be invited.
    if (phone)
      await getUsersByRecipient({ recipients: [phone] }).catch(
        ignoreUnreachable("look for a phone number"),
      )
    return phone
  }, [phone])

  return { phone, isSearching: phone !== undefined && searched !== phone }
}
