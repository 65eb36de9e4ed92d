import { generateUUID, STORAGE_KEY_GUEST_SALT, UserType } from "@/foundation"
import { SecureStorage } from "@/platform/storage"

/**
 * Used in place of a sign-in token for guests. It is never sent to the service. Earlier versions
 * stored it.
 */
export const GUEST_TOKEN = "guest_token"

export const GUEST = {
  id: "111111111",
  type: UserType.GUEST,
  created: new Date(0).toISOString(),
  name: "GUEST",
  recipient: "",
}

/** Each installation creates its own salt. A salt in the source code would be public. */
export const readGuestSalt = async (): Promise<string> => {
  const known = await SecureStorage.getItem(STORAGE_KEY_GUEST_SALT)
  if (known) return known
  const salt = generateUUID()
  await SecureStorage.setItem(STORAGE_KEY_GUEST_SALT, salt)
  return salt
}
