/*
 * Pairs two update labels with translation keys and English wording.
 */
import { text } from "@/foundation"

export const messages = {
  viaStore: text("update.via-store", "Update via store"),
  viaLink: text("update.via-link", "Update via link"),
}
