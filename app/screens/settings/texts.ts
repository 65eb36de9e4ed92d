/*
 * Holds texts of the settings, each under a translation key; `{version}` is a placeholder for the
 * caller's value.
 */
import { text } from "@/foundation"

export const texts = {
  locale: text("general.settings.locale", "Interface language"),
  monetizationDashboard: text("general.settings.monetizationDashboard", "Monetization Dashboard"),
  version: text("general.settings.version", "Pelno version: {version}"),
  update: text("general.settings.update", "Update Pelno"),
}
