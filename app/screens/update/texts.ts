/*
 * Supplies `UpdateScreen` with the labels for installing via store or link.
 */
import { text } from "@/foundation"

export const texts = {
  viaStore: text("update.via-store", "Update via store"),
  viaLink: text("update.via-link", "Update via link"),
}
