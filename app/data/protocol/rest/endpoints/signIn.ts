import { convertObjectToQueryString, ZEK_API_ENDPOINT } from "@/foundation"
import { decodeJSON, ForeignReplyError, type Http } from "@/platform/http"
import { path } from "../path"
import { transformAccountsResponse } from "../replyTransforms"
import { transformCreateAccountRequest, transformVerifyAccountRequest } from "../requestTransforms"
import type { Fields } from "./Fields"

export const signInEndpoints = (http: Http) => ({
  /** At the identity service. It answers with a one-time code that `createAccount` takes. */
  signinZek: (fields: Fields) =>
    http.post<{ code: string }>(`${ZEK_API_ENDPOINT}/signin`, {
      ...fields,
      nosso: true,
      response_type: "code",
    }),

  /** Only "ZEK" gives the id of the device at once; the others send a code to verify first. */
  createAccount: (fields: { transport: string } & Fields) =>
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

  /** The service has no use for it yet. */
  setDeviceInfo: (_info: { deviceName: string }): void => {},
})

/** Networks that want a sign-in answer with their page, and then no code is on its way. */
const refusePage = (reply: unknown): { deviceId?: string } => {
  if (typeof reply === "string" && reply.trim().startsWith("<")) throw new ForeignReplyError()
  return reply as { deviceId?: string }
}

const REGISTRATION_PATHS: Record<string, string> = {
  SMS: "/registration/phone",
  ZEK: "/registration/zek",
}
