/*
 * Collects the captions of the home screen, each made from a text key and a wording. The tabs take
 * their titles from here, and the folder's index exports the object for use elsewhere.
 */
import { text } from "@/foundation"

export const texts = {
  new: text("home.new", "New"),
  feedHeadline: text("general.feed-header.headline", " "),
  roomsHeadline: text("general.rooms-header.headline", "My groups"),
  settingsHeadline: text("general.settings.headline", "Settings"),
  discoveryHeadline: text("general.discovery.headline", "Discovery"),
  earningsHeadline: text("general.earnings.headline", "Payments"),
  createGroupHint: text("general.feed.create-group-hint", "Become a Creator"),
  allCategories: text("discovery.allCategories", "All categories"),
  switchAccount: text("settings.switch-account.headline", "Switch account"),
  scanQRCode: text("qrcode.scanner.headline", "Scan QR Code"),
}
