/*
 * Shows the notice in a `ServiceRow` and handles its button: a press first checks whether the
 * address is already verified, then requests the mail, and reports the outcome as a tip or an
 * alert.
 */
import { memo } from "react"
import { useApi, useApiWithState } from "@/data/hooks"
import { failureAlert } from "@/foundation"
import { Button, ParsedText, type StyleBlocks, TypeTipMessage } from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { noticeText, ServiceRow } from "./ServiceRow"
import { texts } from "./texts"

/** Asks the user to verify their email address, with a button to send the email again. */
export const VerticalListItemVerificationEmail = memo(
  ({ date, creatorName, creatorAvatar, onPressWord, onShowTipMessage }: VerticalListItemProps) => {
    const getCurrentUser = useApi("getCurrentUser")
    // `isSending` disables the button, which keeps a second press from starting another request
    // meanwhile.
    const [sendMail, isSending] = useApiWithState(useApi("setEmail"))
    const sendAgain = async () => {
      // The user is read at the time of the press, not of the render, so a verification made after
      // the row appeared still counts. Nothing is sent then.
      if (getCurrentUser()?.emailVerified) {
        onShowTipMessage?.({ message: texts.emailVerified(), type: TypeTipMessage.Warning })
        return
      }
      // A failure arrives as the second element of the result and is shown in an alert. The
      // success tip depends on `onShowTipMessage`, and without that prop the mail is requested all
      // the same.
      const [, failure] = await sendMail()
      if (failure) failureAlert(failure)
      else {
        const message = texts.sentVerificationEmail()
        onShowTipMessage?.({ message, type: TypeTipMessage.Success })
      }
    }
    return (
      <ServiceRow creatorName={creatorName} creatorAvatar={creatorAvatar} date={date}>
        <ParsedText onPress={onPressWord} style={noticeText}>
          {texts.text()}
        </ParsedText>
        <Button
          buttonStyle={blocks.button}
          disabled={isSending}
          onPress={sendAgain}
          title={texts.button()}
          titleStyle={blocks.title}
          type="clear"
        />
      </ServiceRow>
    )
  },
)

const blocks = {
  button: { borderRadius: 20, backgroundColor: "$neutralLightestColor" },
  title: { color: "$primaryColor", fontSize: "$smallUpFontSize", textTransform: "uppercase" },
} satisfies StyleBlocks
