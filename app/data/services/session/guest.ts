import { generateUUID, STORAGE_KEY_GUEST_SALT, UserType } from "@/foundation"
import { SecureStorage } from "@/platform/storage"

/** Earlier versions stored it in the place of a guest's sign-in token. The service never sees it. */
export const GUEST_TOKEN = "guest_token"

export const GUEST = {
  id: "111111111",
  type: UserType.GUEST,
  created: new Date(0).toISOString(),
  name: "GUEST",
  recipient: "",
}

/** Each installation makes its own, since everybody can read what the build brings along. */
export const getGuestSalt = async (): Promise<string> => {
  const known = await SecureStorage.getItem(STORAGE_KEY_GUEST_SALT)
  if (known) return known
  const salt = generateUUID()
  await SecureStorage.setItem(STORAGE_KEY_GUEST_SALT, salt)
  return salt
}
