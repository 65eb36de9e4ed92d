import { useEffect } from "react"
import { Api } from "@/data/services"
import { generateAuthToken } from "@/foundation"
import { readUniqueDeviceId } from "@/platform/device"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { refusalAlert } from "../refusal"
import { finishSignIn } from "./pendingSignIn"

/** Signs the user in with a code from the identity service. It renders nothing itself. */
export const AuthZekVerificationScreen = () => {
  const { code, state } = useRouteParameters("AuthVerification")
  useEffect(() => {
    verify(code, state)
  }, [code, state])
  return null
}

const verify = async (code?: string, state?: string): Promise<void> => {
  const api = Api.getInstance()
  if (!code || api.authenticated || !(await finishSignIn(state))) return leave()
  await Navigation.navigate("AppLoading")
  try {
    const token = await createAccount(api, code)
    await Navigation.navigate("AuthCongratulation", { method: "zek", token })
  } catch (failure) {
    refusalAlert(failure)
    await Navigation.reset("Auth")
  }
}

const createAccount = async (api: Api, code: string): Promise<string> => {
  const password = await readUniqueDeviceId()
  const { data } = await api.call.createAccount({
    recipient: code,
    password,
    transport: "ZEK",
    uniqueDeviceId: password,
  })
  return generateAuthToken(data.deviceId!, password)
}

/** The link has been used before, or the user didn't start this sign-in. */
const leave = async (): Promise<void> => {
  const isShown = () => Navigation.isCurrentRoute(["AuthVerification"])
  if (await isShown()) await Navigation.back()
  // There was no previous screen.
  if (await isShown()) await Navigation.reset("Auth")
}
