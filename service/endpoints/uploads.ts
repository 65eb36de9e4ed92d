import { randomBytes } from "node:crypto"
import { typeOfFile } from "../files/types.ts"
import { STORED_ORIGIN } from "../http/exchange.ts"
import { badRequest } from "../http/refusal.ts"
import type { Endpoints, Handler } from "../http/router.ts"

/** Reserves the address of a new file. `preSignedUrl` accepts the upload without credentials. */
const openSlot: Handler = ({ service, account, query }) => {
  const name = query.get("fileName")?.split(/[\\/]/).pop()
  if (!name) throw badRequest("fileName is required")
  const path = `/files/${randomBytes(16).toString("hex")}/${encodeURIComponent(name)}`
  const key = randomBytes(16).toString("hex")
  service.files.set(path, { key, phone: account.authOrigin })
  const url = STORED_ORIGIN + path
  return { url, contentType: typeOfFile(name), preSignedUrl: `${url}?signature=${key}` }
}

export const uploads: Endpoints = {
  "GET /v1/upload/temp": openSlot,
  "GET /v1/upload/perm": openSlot,
  /** Addresses stay valid as long as the service runs. */
  "GET /v1/upload/refresh": ({ query }) => ({ url: query.get("oldUrl") }),
}
