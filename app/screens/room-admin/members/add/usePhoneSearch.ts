import { useMemo } from "react"
import { useApi, useAsync } from "@/data/hooks"
import { noop, parsePhoneNumber } from "@/foundation"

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
    if (phone) await getUsersByRecipient({ recipients: [phone] }).catch(noop)
    return phone
  }, [phone])
  return { phone, isSearching: phone !== undefined && searched !== phone }
}
