import { generateUUID, Storage } from "@/foundation"
import { inTurn } from "@/platform/storage"

const KEY = "@Zek_SignIn"

/**
 * Stores that the user has started to sign in at the identity service. Returns a value that the
 * service may return as `state` together with the code.
 */
export const beginSignIn = (): { state: string; saved: Promise<void> } => {
  const state = generateUUID()
  return { state, saved: Storage.setItem(KEY, state) }
}

/**
 * Checks whether a code may be used. Anyone can create a link with a code for their own account. So
 * a code is accepted only after a sign-in that the user has started here, and only once.
 */
export const finishSignIn = (state?: string): Promise<boolean> =>
  inTurn(KEY, async () => {
    const pending = await Storage.getItem(KEY)
    if (!pending || (state && state !== pending)) return false
    await Storage.removeItem(KEY)
    return true
  })
