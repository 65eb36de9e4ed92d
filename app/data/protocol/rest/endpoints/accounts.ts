import { decodeJSON, ForeignReplyError, type Http, type HttpConfig } from "@/platform/http"
import type { Address, RecordValues } from "../../database"
import { transformUserAddressResponse, transformUserResponse } from "../replyTransforms"
import {
  type ProfileFields,
  transformUserLinkAliasRequest,
  transformUserRequest,
} from "../requestTransforms"

/** The viewer's own account. */
export const accountEndpoints = (http: Http) => ({
  /** Pass `headers` to use the credentials of an account that is not signed in yet. */
  getProfile: (config?: Pick<HttpConfig, "headers">) =>
    http.get("/accounts/profile", {}, { ...transformUserResponse, ...config }),

  updateProfile: (fields: ProfileFields) =>
    http.put("/accounts/profile", fields, { ...transformUserRequest, ...transformUserResponse }),

  updateUserLinkAlias: (data: { linkAlias: string; oldUrls?: string[] }) =>
    http.put("/accounts/profile/alias", data, transformUserLinkAliasRequest),

  /** Whether the alias is free. */
  checkUserLinkAlias: (params: { linkAlias: string }) =>
    http.get<boolean>("/accounts/profile/alias", params),

  putAddress: (addresses: RecordValues<Address>[]) =>
    http.put("/accounts/addresses", { addresses }, transformUserAddressResponse),

  /** Without an address, the service repeats the verification mail to the known one. */
  setEmail: (email?: string) => http.post("/accounts/email", { email }),

  checkResetPinCode: () => http.get("/accounts/pin"),

  removeResetPinCode: () => http.post("/accounts/pin"),

  /** Pass `headers` to use the credentials of an account that is not signed in yet. */
  getEncryptionSalt: (config?: Pick<HttpConfig, "headers">) =>
    http.get<string>(
      "/encryption-salt",
      {},
      { transformResponse: [decodeSalt, checkSalt], ...config },
    ),
})

/** A salt that consists of digits must stay a text: a number would lose the last digits. */
const decodeSalt = (body: unknown): unknown => {
  const salt = decodeJSON(body)
  return typeof salt === "number" ? body : salt
}

/**
 * Some networks answer requests with a page or notice of their own. If that were taken as the salt,
 * the account's database could not be read, or could be decrypted by others who know the text.
 */
const checkSalt = (salt: unknown): string => {
  if (typeof salt === "string" && SALT.test(salt)) return salt
  throw new ForeignReplyError()
}

/** The service decides on its length, but a salt never looks like a sentence or a page. */
const SALT = /^[^\s<>]+$/
