import { useEffect } from "react"
import { Api } from "@/data/services"
import { followSession } from "./followSession"
import { resumeSession } from "./resumeSession"

/** Resumes the stored sign-in, and leads to the screens that fit who is signed in. */
export const AuthSubscribe = () => {
  useEffect(() => {
    const api = Api.getInstance()
    const unfollow = followSession(api)
    const giveUp = resumeSession(api)
    return () => {
      giveUp()
      unfollow()
    }
  }, [])
  return null
}
