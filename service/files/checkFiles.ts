import { STORED_ORIGIN } from "../http/exchange.ts"
import { asText, type Fields } from "../http/fields.ts"
import { badRequest } from "../http/refusal.ts"

/**
 * Refuses files that aren't stored at this service: another host would learn who opens them, from
 * where and when.
 */
export const checkFiles = (fields: Fields): void => {
  for (const key of FILE_FIELDS) {
    const address = asText(fields[key])
    // In a locked post this can be the file's plain name, which may contain anything.
    if (!URL.canParse(address, STORED_ORIGIN)) continue
    const { protocol, origin } = new URL(address, STORED_ORIGIN)
    if (/^https?:$/.test(protocol) && origin !== STORED_ORIGIN)
      throw badRequest("Upload this file first")
  }
}

const FILE_FIELDS = ["url", "thumbnailUrl", "blurUrl", "avatar"]
