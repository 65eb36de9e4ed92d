/*
 * Joins donations and tips under one `Feature` switch, with the thank-you message as its option
 * and the totals as its children. `Feature` collapses the message while the switch is off, but the
 * totals stay visible.
 */
import { common, getCurrencySign, getDefaultCurrency, isYulp } from "@/foundation"
import { DonationMessage } from "./DonationMessage"
import { DonationTotals } from "./DonationTotals"
import { Feature, type SectionProps } from "./Feature"
import { texts } from "./texts"

/** Donations to the room, and tips for its messages. */
export const DonationSection = ({ room, isEditable, earnings }: SectionProps) => {
  // One flag is enough to show the switch as on. With `donationsOn` false and `paidLikesOn` true
  // it is on, and the next press writes false to both.
  const isOn = room.donationsOn || room.paidLikesOn
  return (
    <Feature
      isFirst={isYulp}
      title={common.paidLikesAndDonations()}
      description={texts.paidLikesAndDonations({
        currency: getCurrencySign(getDefaultCurrency()),
      })}
      roomId={room.id}
      isOn={isOn}
      disabled={!isEditable}
      toChanges={(isOn) => ({ donationsOn: isOn, paidLikesOn: isOn })}
      options={<DonationMessage room={room} isEditable={isEditable} />}
    >
      <DonationTotals roomId={room.id} isEditable={isEditable} earnings={earnings} />
    </Feature>
  )
}
