/*
 * Holds the texts of the payment list, each with a translation key and an English default.
 */
import { text } from "@/foundation"

/**
 * The names in braces have to match the keys of `values` in `Summary`. `btcAmount` brings its own
 * brackets or is empty, so the sentences add none around it.
 */
export const texts = {
  peopleDonated: text(
    "monetization.donor-list.content.peopleDonated",
    "{peopleCount} people donated {totalAmount} {btcAmount}",
  ),
  peopleGotGifts: text(
    "monetization.donor-list.content.peopleGotGifts",
    // biome-ignore lint/suspicious/noTemplateCurlyInString: an amount in dollars
    "{peopleCount} people got ${totalAmount} {btcAmount}",
  ),
  disabledDonates: text(
    "rooms.donor-list.disabledDonates",
    "The possibility of Donates has been disabled",
  ),
  disabledPaidLikes: text(
    "rooms.donor-list.disabledPaidLikes",
    "The possibility of Paid Like has been disabled",
  ),
  nobody: text("monetization.donor-list.nobody", "Nobody yet"),
  envelopeInformation: text("rooms.donor-list.envelopeInformation", "Envelope information"),
  activeTill: text("rooms.donor-list.activeTill", "Offer active till"),
  totalAmountOfGifts: text("rooms.donor-list.totalAmountOfGifts", "Total amount of gifts"),
  numberOfEnvelopes: text("rooms.donor-list.numberOfEnvelopes", "Number of envelopes"),
}
