import { isYulp } from "../configuration"
import { ONLINE_VISIBILITY_DELAY } from "../constants/constants"
import { RoomType, UserType } from "../constants/enums"
import { common } from "../texts/common"
import { user as userTexts } from "../texts/user"

type User = { type?: string | null; isVerified?: boolean | null }

/** "Dr." for a doctor. */
export const getUserTitle = (user?: User | null): string =>
  user?.type === UserType.DOCTOR ? userTexts.doctorTitle() : ""

/** Whether a doctor is verified. `undefined` for all other users and in other editions. */
export const getVerificationStatus = (
  user?: User | null,
  isMedical = isYulp,
): boolean | null | undefined =>
  isMedical && user?.type === UserType.DOCTOR ? user.isVerified : undefined

/** In the medical edition, only verified users can start a direct chat with a verified doctor. */
export const isOneOnOneAllowed = (
  user?: User | null,
  viewer?: User | null,
  isMedical = isYulp,
): boolean => !getVerificationStatus(user, isMedical) || viewer?.isVerified === true

/** An invalid time counts as now. */
export const isOnline = (lastSeen?: Date | string | number | null): boolean => {
  if (!lastSeen) return false
  const elapsed = Date.now() - new Date(lastSeen).getTime()
  return Number.isNaN(elapsed) || elapsed < ONLINE_VISIBILITY_DELAY
}

export const getRoomTypeMessage = (type?: string | null): string => {
  switch (type) {
    case RoomType.CHANNEL:
      return common.channel()
    case RoomType.GROUP:
      return common.group()
    case RoomType.DIRECT:
      return common.direct()
    default:
      return ""
  }
}
