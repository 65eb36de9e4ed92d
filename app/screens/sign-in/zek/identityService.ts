import { Api } from "@/data/services"
import {
  CLIENT_ID,
  convertObjectToQueryString,
  getUrlParam,
  openLink,
  tryToOpenLink,
  ZEK_ENDPOINT,
  ZEK_REDIRECT_URL,
} from "@/foundation"
import { Navigation, type Routes } from "@/platform/navigation"
import { beginSignIn } from "./pendingSignIn"

/** The languages of the identity service. */
export type ZekLocale = "en" | "zh-CN"

export type Credentials = {
  username: string
  password: string
  /** Citizen or merchant. */
  role: "c" | "m"
  locale: ZekLocale
}

/** Requests a code for the user's account. Resolves with the parameters of the screen that uses it. */
export const signIn = async (credentials: Credentials): Promise<Routes["AuthVerification"]> => {
  const { data } = await Api.getInstance().call.signinZek({
    ...credentials,
    client_id: CLIENT_ID,
    redirect_uri: ZEK_REDIRECT_URL,
  })
  const { state, saved } = beginSignIn()
  await saved
  return { method: "zek", code: data.code, state }
}

/**
 * Opens the sign-up page of the identity service, which returns to the client with a code. Call it
 * directly in a press handler, because the browser would block the window otherwise.
 */
export const signUp = async (locale: ZekLocale, referralLink?: string): Promise<void> => {
  const { state } = beginSignIn()
  const query = convertObjectToQueryString({
    response_type: "code",
    nosso: 1,
    locale,
    referrer: getUrlParam(referralLink, "authOrigin"),
    client_id: CLIENT_ID,
    redirect_uri: ZEK_REDIRECT_URL,
    state,
  })
  const result = await openLink(`${ZEK_ENDPOINT}/signup${query}`, { redirectUrl: ZEK_REDIRECT_URL })
  if (typeof result === "object" && result.type === "success") await tryToOpenLink(result.url)
  else await Navigation.reset("Auth")
}
