/*
 * Builds the texts that ask for access to a part of the device, and those shown after access was
 * denied, which send the user to the settings.
 */
import { text, translate } from "./text"

export const permissions = {
  // `type` is inserted as it is, so the caller passes a word that is already in the user's
  // language.
  title: (type: string) => translate("permissions.title", "Can we access to {type}", { type }),
  // This key doesn't hide the imported `text`, which the entries below still call.
  text: (type: string) =>
    translate("permissions.message", "We need access so you can use {type}", { type }),
  textMicrophone: text(
    "permissions.message.microphone",
    "You have previously denied access to use of microphone. Please allow access manually in Settings.",
  ),
  textCamera: text(
    "permissions.message.camera",
    "You have previously denied access to use of camera. Please allow access manually in Settings.",
  ),
  textPhoto: text(
    "permissions.message.photo",
    "You have previously denied access to your multimedia library. Please allow access manually in Settings.",
  ),
  settings: text("general.settings.headline", "Settings"),
  openSettings: text("auth.congratulations.openSettings", "Open Settings"),
}
