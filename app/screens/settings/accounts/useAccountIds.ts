import { useApi } from "@/data/hooks"
import { useAsync } from "@/ui/hooks"

/** The ids of the accounts on this device, with the current one first. */
export const useAccountIds = (): readonly string[] | undefined => {
  const getAccounts = useApi("getStoredAccountsMapper")
  const getViewer = useApi("getCurrentUser")
  const [ids] = useAsync(async () => {
    const viewerId = getViewer()?.id
    const accounts = Object.keys(await getAccounts())
    return [...(viewerId ? [viewerId] : []), ...accounts.filter((id) => id !== viewerId)]
  })
  return ids
}
