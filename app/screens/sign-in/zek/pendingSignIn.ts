import { generateUUID, Storage } from "@/foundation"
import { inTurn } from "@/platform/storage"

const KEY = "@Zek_SignIn"

/**
 * Stores that the user has started to sign in at the identity service. Returns a value that the
 * service returns as `state` together with the code.
 */
export const beginSignIn = (): { state: string; saved: Promise<void> } => {
  const state = generateUUID()
  return { state, saved: Storage.setItem(KEY, state) }
}

/**
 * Checks whether a code may be used. Anyone can create a link with a code for their own account. So
 * a code is only accepted once after each `beginSignIn`. If the identity service has returned a
 * `state`, it must be the same one.
 */
export const finishSignIn = (state?: string): Promise<boolean> =>
  inTurn(KEY, async () => {
    const pending = await Storage.getItem(KEY)
    if (!pending || (state || pending) !== pending) return false
    await Storage.removeItem(KEY)
    return true
  })
