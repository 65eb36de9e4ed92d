import { randomUUID } from "node:crypto"
import { openAccount } from "../actions/accounts.ts"
import { hashPassword } from "../http/authorize.ts"
import { asText } from "../http/fields.ts"
import { badRequest, Refusal } from "../http/refusal.ts"
import type { Endpoints } from "../http/router.ts"
import type { Service } from "../service.ts"
import { addDevice } from "./signIn.ts"

/** Users by their name. A `code` can be exchanged for one sign-in to the service. */
export type ZekUsers = Map<string, { passwordHash: string; code?: string }>

/** Sign-in by user name, for builds with `AUTH_METHOD=zek`. */
export const signInZek: Endpoints = {
  "POST /zek/signin": ({ service, body }) => ({
    code: createCode(service, asText(body.username), asText(body.password)),
  }),

  "POST /v1/registration/zek": ({ service, body }) => {
    const [username, user] =
      [...service.zekUsers].find(([, { code }]) => code && code === body.authOrigin) ?? []
    const password = asText(body.password)
    if (!username || !user) throw badRequest("This code has expired")
    if (!password) throw badRequest("password is required")
    user.code = undefined
    return { deviceId: addDevice(service, openAccount(service, username), password) }
  },
}

/** Any name except "nobody" works, and keeps the first password used with it. */
export const createCode = ({ zekUsers }: Service, username: string, password: string): string => {
  const passwordHash = hashPassword(password)
  // A user name that looks like a phone number would open the account of that number.
  if (!/^\p{L}[\p{L}\d_.-]*$/u.test(username) || username === "nobody")
    throw refuse("USER_NOT_FOUND", "Unknown user name")
  const user = zekUsers.get(username) ?? { passwordHash }
  if (user.passwordHash !== passwordHash) throw refuse("NotAuthorizedException", "Wrong password")
  user.code = randomUUID()
  zekUsers.set(username, user)
  return user.code
}

const refuse = (code: string, message: string) => new Refusal(400, message, code, { code })
