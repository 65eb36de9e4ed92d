import type { PermissionStatus } from "./permissions"

/** Some browsers forget a grant as soon as the recording ends, yet don't ask again on this page. */
let grantedOnThisPage = false

export const checkMicrophone = async (): Promise<PermissionStatus> => {
  if (!navigator.mediaDevices) return "unavailable"
  const state = await browserState()
  if (state === "denied") return "blocked"
  return state === "granted" || grantedOnThisPage ? "granted" : "denied"
}

export const requestMicrophone = async (): Promise<PermissionStatus> => {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
    for (const track of stream.getTracks()) track.stop()
    grantedOnThisPage = true
    return "granted"
  } catch {
    return checkMicrophone()
  }
}

/** Returns `undefined` if the browser can't query this permission. */
const browserState = async (): Promise<PermissionState | undefined> => {
  try {
    return (await navigator.permissions.query({ name: "microphone" as PermissionName })).state
  } catch {
    return undefined
  }
}
