import { useEffect, useRef, useState } from "react"
import { useApiWithState } from "@/data/hooks"
import { Api } from "@/data/services"
import { generateAuthToken } from "@/foundation"
import { getUniqueDeviceId } from "@/platform/device"
import { HttpError } from "@/platform/http"
import { Navigation, useScreenFocus } from "@/platform/navigation"
import { useIsConnected } from "@/platform/network"

/** Verifies codes that were sent to the phone number. The right one leads on. */
export const useVerification = (recipient: string) => {
  const [call, loading, failed] = useApiWithState(verifyCode)
  const [error, setError] = useState<string>()
  const running = useRef<string>(undefined)
  const unanswered = useRef<string>(undefined)
  const { isFocused } = useScreenFocus()

  const verify = async (code: string) => {
    // The code of an SMS may be typed and filled in.
    if (code === running.current) return
    running.current = code
    unanswered.current = undefined
    setError(undefined)
    const [token, failure] = await call(recipient, code)
    const isLatest = running.current === code
    if (isLatest) running.current = undefined
    // Whoever went back has another number to give.
    if (token && isFocused()) {
      await Navigation.replace("AuthCongratulation", { method: "phone", token })
    } else if (isLatest && failure instanceof HttpError) {
      setError(failure.response?.data?.message)
      if (!failure.response) unanswered.current = code
    }
  }

  const isConnected = useIsConnected()
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each time the network returns
  useEffect(() => {
    if (isConnected && unanswered.current) verify(unanswered.current)
  }, [isConnected])
  return { verify, loading, error, failure: error ? undefined : failed }
}

/** The sign-in token of the account that the phone number and the code from its SMS open. */
const verifyCode = async (recipient: string, code: string): Promise<string> => {
  const password = await getUniqueDeviceId()
  const { data } = await Api.getInstance().call.verifyAccount({ recipient, code, password })
  return generateAuthToken(data.deviceId, password)
}
