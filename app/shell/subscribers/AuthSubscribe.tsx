import { useEffect } from "react"
import { resumeSession } from "@/data/hooks"
import { Api } from "@/data/services"
import { followSession } from "./followSession"

/**
 * Resumes the stored sign-in, and leads to the screens that fit who is signed in. When the service
 * refuses an open session, as after a sign-out from elsewhere, the client starts anew: all that the
 * account has not sent stays for its next sign-in.
 */
export const AuthSubscribe = () => {
  useEffect(() => {
    const api = Api.getInstance()
    const unfollow = followSession(api)
    let giveUp = resumeSession(api)
    const refusals = api.onAccessRefused(async () => {
      giveUp()
      await api.destroySession(false)
      giveUp = resumeSession(api)
    })
    return () => {
      refusals.remove()
      giveUp()
      unfollow()
    }
  }, [])
  return null
}
