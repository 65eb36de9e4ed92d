import { DEFAULT_DONATION_MESSAGE } from "../constants/constants"
import { RoomType } from "../constants/enums"
import { common } from "./common"

/** How a room thanks its donors. Rooms without their own message use a translated text. */
export const getDonationMessage = ({ type, donationMessage }: ThankfulRoom): string => {
  if (donationMessage && donationMessage !== DEFAULT_DONATION_MESSAGE) return donationMessage
  return type === RoomType.CHANNEL
    ? common.donationPersonalMessageChannel()
    : common.donationPersonalMessageGroup()
}

type ThankfulRoom = { type?: RoomType | null; donationMessage?: string | null }
