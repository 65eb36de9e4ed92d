import { text } from "@/foundation"

/** The titles of the tabs and what stands on them. `errors.somethingWentWrong` belongs here too. */
export const messages = {
  feedHeadline: text("general.feed-header.headline", " "),
  roomsHeadline: text("general.rooms-header.headline", "My groups"),
  contactsHeadline: text("general.contacts.headline", "People"),
  settingsHeadline: text("general.settings.headline", "Settings"),
  discoveryHeadline: text("general.discovery.headline", "Discovery"),
  locale: text("general.settings.locale", "Interface language"),
  monetizationDashboard: text("general.settings.monetizationDashboard", "Monetization Dashboard"),
  version: text("general.settings.version", "Pelno version: {version}"),
  update: text("general.settings.update", "Update Pelno"),
  emptyPeople: text("general.contacts.emptyPeople", "Persons you follow will appear here"),
  earningsHeadline: text("general.earnings.headline", "Payments"),
  createGroupHint: text("general.feed.create-group-hint", "Become a Creator"),
  allCategories: text("discovery.allCategories", "All categories"),
  scanQRCode: text("qrcode.scanner.headline", "Scan QR Code"),
}
