/*
 * Holds the translatable messages for empty lists of shared media and files.
 */
import { text } from "@/foundation"

export const texts = {
  noMedia: text("general.shared.no-media", "No photos or videos yet"),
  noFiles: text("general.shared.no-files", "No files yet"),
}
