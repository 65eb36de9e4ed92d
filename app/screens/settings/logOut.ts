import { Api } from "@/data/services"

/** Signs the current account out and deletes its data from this device. */
export const logOut = async (): Promise<void> => {
  const api = Api.getInstance()
  const viewer = api.getCurrentUser()
  // First, or a failure here would leave the token of an account that seems to be signed out.
  if (viewer) await api.deleteStoredAccountsByIds([viewer.id])
  await api.destroySession(true)
}
