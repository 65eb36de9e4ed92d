import { decodeJSON, ForeignReplyError, type Http, type HttpConfig } from "@/platform/http"
import { transformUserAddressResponse, transformUserResponse } from "../replyTransforms"
import { transformUserLinkAliasRequest, transformUserRequest } from "../requestTransforms"
import type { Fields } from "./Fields"

/** The viewer's own account. */
export const accountEndpoints = (http: Http) => ({
  /** `headers` may bring the credentials of an account that is not signed in yet. */
  getProfile: (config?: Pick<HttpConfig, "headers">) =>
    http.get("/accounts/profile", {}, { ...transformUserResponse, ...config }),

  updateProfile: (fields: Fields) =>
    http.put("/accounts/profile", fields, { ...transformUserRequest, ...transformUserResponse }),

  updateUserLinkAlias: (data: { linkAlias: string; oldUrls?: string[] }) =>
    http.put("/accounts/profile/alias", data, transformUserLinkAliasRequest),

  /** Whether the alias is free. */
  checkUserLinkAlias: (params: { linkAlias: string }) =>
    http.get<boolean>("/accounts/profile/alias", params),

  putAddress: (addresses: Fields[]) =>
    http.put("/accounts/addresses", { addresses }, transformUserAddressResponse),

  /** Without an address the known one gets another mail to verify it. */
  setEmail: (email?: string) => http.post("/accounts/email", { email }),

  checkResetPinCode: () => http.get("/accounts/pin"),

  removeResetPinCode: () => http.post("/accounts/pin"),

  getEncryptionSalt: () =>
    http.get<string>("/encryption-salt", {}, { transformResponse: [decodeSalt, checkSalt] }),
})

/** As a number, a salt of digits would lose the last ones. */
const decodeSalt = (body: unknown): unknown => {
  const salt = decodeJSON(body)
  return typeof salt === "number" ? body : salt
}

/**
 * A wrong salt makes the account's database unreadable, and one that others can guess opens it to
 * them. So neither a page nor a notice may pass that comes in its place.
 */
const checkSalt = (salt: unknown): string => {
  if (typeof salt === "string" && SALT.test(salt)) return salt
  throw new ForeignReplyError()
}

/** Random characters without a space, and too many of them to be guessed. */
const SALT = /^[^\s<>]{16,}$/
