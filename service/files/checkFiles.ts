import { STORED_ORIGIN } from "../http/exchange.ts"
import { asText, type Fields } from "../http/fields.ts"
import { badRequest } from "../http/refusal.ts"

/**
 * Raises a refusal unless the files that these fields name are at this service. Another host would
 * learn who opens them, from where and when.
 */
export const checkFiles = (fields: Fields): void => {
  for (const key of FILE_FIELDS) {
    const address = asText(fields[key])
    // A paid file shows its bare name in place of a picture, and a name may be anything.
    if (!URL.canParse(address, STORED_ORIGIN)) continue
    const { protocol, origin } = new URL(address, STORED_ORIGIN)
    if (/^https?:$/.test(protocol) && origin !== STORED_ORIGIN)
      throw badRequest("Upload this file first")
  }
}

const FILE_FIELDS = ["url", "thumbnailUrl", "blurUrl", "avatar"]
