import { useEffect, useRef, useState } from "react"
import { useApiWithState } from "@/data/hooks"
import { Api } from "@/data/services"
import { generateAuthToken } from "@/foundation"
import { readUniqueDeviceId } from "@/platform/device"
import { HttpError } from "@/platform/http"
import { Navigation, useScreenFocus } from "@/platform/navigation"
import { useIsConnected } from "@/platform/network"

/** Verifies codes sent to the phone number. The correct one opens the next screen. */
export const useVerification = (recipient: string) => {
  const [call, loading, failed] = useApiWithState(verifyCode)
  const [error, setError] = useState<string>()
  const running = useRef<string>(undefined)
  const unanswered = useRef<string>(undefined)
  const { isFocused } = useScreenFocus()

  /** Forgets the last code. Call it without a new one when the user requests another SMS. */
  const replaceCode = (code?: string) => {
    running.current = code
    unanswered.current = undefined
    setError(undefined)
  }
  const verify = async (code: string) => {
    // The same code can be typed and auto-filled at the same time.
    if (code === running.current) return
    replaceCode(code)
    const [token, failure] = await call(recipient, code)
    const isLatest = running.current === code
    if (isLatest) running.current = undefined
    // Ignore the result if the user has gone back to change the number.
    if (token && isFocused()) {
      await Navigation.replace("AuthCongratulation", { method: "phone", token })
    } else if (isLatest && failure instanceof HttpError) {
      setError(failure.response?.data?.message)
      if (!failure.response) unanswered.current = code
    }
  }

  const isConnected = useIsConnected()
  // biome-ignore lint/correctness/useExhaustiveDependencies: once per reconnection
  useEffect(() => {
    if (isConnected && unanswered.current) verify(unanswered.current)
  }, [isConnected])
  return { verify, replaceCode, loading, error, failure: error ? undefined : failed }
}

/** Returns the token for the account of the phone number. */
const verifyCode = async (recipient: string, code: string): Promise<string> => {
  const password = await readUniqueDeviceId()
  const { data } = await Api.getInstance().call.verifyAccount({ recipient, code, password })
  return generateAuthToken(data.deviceId, password)
}
