import { useEffect } from "react"
import { Api } from "@/data/services"
import { resumeSession } from "@/screens/session"
import { followSession } from "./followSession"

/**
 * Resumes the stored session and opens the screens for the current user. If the server rejects the
 * session, for example after a remote sign-out, the client starts again. Unsent data is kept for
 * the next sign-in with this account.
 */
export const AuthSubscribe = () => {
  useEffect(() => {
    const api = Api.getInstance()
    const unfollow = followSession(api)
    let stopResuming = resumeSession(api)
    const refusals = api.onAccessRefused(async () => {
      stopResuming()
      await api.destroySession(false)
      stopResuming = resumeSession(api)
    })
    return () => {
      refusals.remove()
      stopResuming()
      unfollow()
    }
  }, [])
  return null
}
