import { convertObjectToQueryString, ZEK_API_ENDPOINT } from "@/foundation"
import { decodeJSON, ForeignReplyError, type Http } from "@/platform/http"
import { path } from "../path"
import { transformAccountsResponse } from "../replyTransforms"
import { transformCreateAccountRequest, transformVerifyAccountRequest } from "../requestTransforms"

export const signInEndpoints = (http: Http) => ({
  /** Signs in at the identity service. The reply contains a one-time code for `createAccount`. */
  signinZek: (fields: ZekCredentials) =>
    http.post<{ code: string }>(`${ZEK_API_ENDPOINT}/signin`, {
      ...fields,
      nosso: true,
      response_type: "code",
    }),

  /** For "ZEK", the reply contains the device id. Otherwise the service sends a code to verify first. */
  createAccount: (fields: NewAccount) =>
    http.post<{ deviceId?: string }>(
      REGISTRATION_PATHS[fields.transport] ?? "/registration",
      fields,
      {
        ...transformCreateAccountRequest,
        ...(fields.transport === "ZEK"
          ? transformAccountsResponse
          : { transformResponse: [decodeJSON, refusePage] }),
      },
    ),

  verifyAccount: ({ code, ...fields }: { code: string; recipient: string; password: string }) =>
    http.put(path`/registration/phone/code/${code}`, fields, {
      ...transformVerifyAccountRequest,
      ...transformAccountsResponse,
    }),

  setReferral: (referralId: string) =>
    http.post(`/accounts/referrals${convertObjectToQueryString({ referralId })}`),

  setAdvertisements: (fields: { campaignName?: string }) =>
    http.post(`/accounts/advertisements${convertObjectToQueryString(fields)}`),

  getSpecializationList: () => http.get("/specialization"),

  /** The service doesn't have an endpoint for this yet. */
  setDeviceInfo: (_info: { deviceName: string }): void => {},
})

type ZekCredentials = {
  username: string
  password: string
  role?: string
  locale?: string
  client_id?: string
  redirect_uri?: string
}

type NewAccount = {
  transport: "SMS" | "ZEK" | "MAIL"
  /** The phone number, or the code of the identity service. */
  recipient: string
  uniqueDeviceId: string
  client?: "IOS" | "ANDROID"
  role?: string
  password?: string
}

/** A network that requires a sign-in answers with its own page. The service then sent no code. */
const refusePage = (reply: unknown): { deviceId?: string } => {
  if (typeof reply === "string" && reply.trim().startsWith("<")) throw new ForeignReplyError()
  return reply as { deviceId?: string }
}

const REGISTRATION_PATHS: Record<string, string> = {
  SMS: "/registration/phone",
  ZEK: "/registration/zek",
}
