/*
 * Signs a device in by phone number in two requests. The first stores a short-lived code in
 * `service.codes` under the number and announces it. The second spends that code, opens the
 * account and registers a device with the password it was given. The map links the two, so both
 * must send the same `authOrigin`.
 */
import { randomInt, randomUUID } from "node:crypto"
import { openAccount } from "../actions/accounts.ts"
import { hashPassword } from "../http/authorize.ts"
import { asText } from "../http/fields.ts"
import { badRequest } from "../http/refusal.ts"
import type { Endpoints } from "../http/router.ts"
import type { Service } from "../service.ts"
import { PHONE } from "../store/accounts.ts"
import type { Account } from "../store/records.ts"

const VALID_FOR = 5 * 60_000
const MOST_TRIES = 5

/** The newest code of each phone number. */
export type SignInCodes = Map<string, { code: string; until: number; tries: number }>

export const signIn: Endpoints = {
  "POST /v1/registration/phone": ({ service, body }) => {
    const phone = asText(body.authOrigin)
    if (!PHONE.test(phone)) throw badRequest("This is not a phone number")
    if (!asText(body.uniqueDeviceId)) throw badRequest("uniqueDeviceId is required")
    // The upper bound is exclusive, so codes run from 1000 to 9999 and have four digits.
    const code = String(randomInt(1000, 10_000))
    service.codes.set(phone, { code, until: Date.now() + VALID_FOR, tries: 0 })
    service.announce(`  Sign-in code for ${phone}: ${code}`)
    return {}
  },

  "PUT /v1/registration/phone/code/:code": ({ service, params, body }) => {
    const phone = asText(body.authOrigin)
    const password = asText(body.password)
    if (!password) throw badRequest("password is required")
    const issued = service.codes.get(phone)
    if (!issued || issued.until < Date.now() || issued.tries >= MOST_TRIES)
      throw badRequest("This code has expired. Ask for a new one.")
    // Counted before the comparison, so that wrong codes use up tries: after five of them even the
    // right code is refused.
    issued.tries += 1
    if (issued.code !== params.code) throw badRequest("Wrong code")
    // Removed before the account is opened, so a code works once.
    service.codes.delete(phone)
    return { deviceId: addDevice(service, openAccount(service, phone), password) }
  },
}

/** Registers a device. Its id and password are the credentials of all its requests. */
export const addDevice = ({ store }: Service, account: Account, password: string): string => {
  const deviceId = randomUUID()
  store.devices.set(deviceId, { accountId: account.id, passwordHash: hashPassword(password) })
  return deviceId
}
