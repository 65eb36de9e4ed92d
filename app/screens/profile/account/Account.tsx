/*
 * Lists the first user name, the phone number or email, and the date of joining, leaving out what
 * is missing except for the date, which becomes "-". `describeRecipient` decides how much of the
 * number is shown.
 */
import { HIDE_RECIPIENT, user as userTexts } from "@/foundation"
import { copyWithBanner } from "@/ui"
import { useFormattedDate } from "@/ui/hooks"
import type { ReportingProfileProps } from "../ProfileProps"
import { ProfileSection } from "../ProfileSection"
import { ValueLine } from "../ValueLine"
import { describeRecipient } from "./describeRecipient"
import { texts } from "./texts"

/** What the user signs in with, and since when. */
export const Account = ({ user, isOwn, showBanner }: ReportingProfileProps) => {
  const created = useFormattedDate(user.created)
  // Pressing the line copies this text, so a stranger who sees a masked number also copies only
  // the mask.
  const recipient = describeRecipient(user, isOwn)
  return (
    <ProfileSection title={texts.headline()}>
      {user.initialUsername && (
        <ValueLine headlineText={userTexts.initialUsername()} text={user.initialUsername} />
      )}
      {/* The service can keep it secret. */}
      {!HIDE_RECIPIENT && recipient.text !== "" && (
        <ValueLine
          headlineText={recipient.isPhone ? userTexts.mobile() : userTexts.email()}
          text={recipient.text}
          labelTestName="recipient_data"
          onPress={() => copyWithBanner(recipient.text, showBanner)}
        />
      )}
      <ValueLine headlineText={userTexts.since()} text={created || "-"} />
    </ProfileSection>
  )
}
