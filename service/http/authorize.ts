import { createHash, timingSafeEqual } from "node:crypto"
import type { Device } from "../store/records.ts"
import type { Store } from "../store/store.ts"

export const hashPassword = (password: string): string =>
  createHash("sha256").update(password).digest("hex")

/** The signed-in device, or `undefined` when the credentials are wrong. */
export const authorize = (store: Store, deviceId: string, password: string): Device | undefined => {
  const device = store.devices.get(deviceId)
  if (!device) return undefined
  const isRight = timingSafeEqual(
    Buffer.from(device.passwordHash),
    Buffer.from(hashPassword(password)),
  )
  return isRight ? device : undefined
}

/** Reads the header "Basic <Base64 of device id, colon, password>". */
export const readCredentials = (header = ""): [deviceId: string, password: string] | undefined => {
  const token = /^Basic (.+)$/.exec(header)?.[1]
  if (!token) return undefined
  const text = Buffer.from(token, "base64").toString()
  const colon = text.indexOf(":")
  return [text.slice(0, colon), text.slice(colon + 1)]
}
