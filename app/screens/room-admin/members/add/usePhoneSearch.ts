import { useCallback, useMemo } from "react"
import { useApi } from "@/data/hooks"
import { parsePhoneNumber } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useAsync } from "@/ui/hooks"
import type { Chosen } from "./CandidateRow"

/**
 * If the user is searching for a phone number, asks the service whose it is, so that this user
 * appears among the stored ones.
 */
export const usePhoneSearch = (searchText: string) => {
  const getViewerCountryCode = useApi("getViewerCountryCode")
  const getUsersByRecipient = useApi("getUsersByRecipient")
  const readPhone = useCallback(
    (text: string): string | undefined => {
      const number = parsePhoneNumber(text, getViewerCountryCode())
      return number?.isValid() ? number.number : undefined
    },
    [getViewerCountryCode],
  )
  const phone = useMemo(() => readPhone(searchText), [searchText, readPhone])
  const [searched] = useAsync(async () => {
    // Without an answer, the number can still be invited.
    if (phone)
      await getUsersByRecipient({ recipients: [phone] }).catch(
        ignoreUnreachable("look for a phone number"),
      )
    return phone
  }, [phone])

  const findByPhone = async (phone: string): Promise<Chosen> => {
    const reply = await getUsersByRecipient({ recipients: [phone] }).catch(
      ignoreUnreachable("look for a phone number"),
    )
    const [user] = reply?.data ?? []
    return user
      ? { id: user.id, userId: user.id, visibleAs: user.name ?? phone }
      : { id: phone, visibleAs: phone, recipients: [phone] }
  }
  return { phone, readPhone, findByPhone, isSearching: phone !== undefined && searched !== phone }
}
