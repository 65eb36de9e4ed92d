import { common, DistributeType, distribute, parsePhoneNumber } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { hasRecentTap } from "@/platform/links"

/**
 * Opens the phone's messaging application with an invitation. Entries of `recipients` that aren't
 * phone numbers are ignored. If the user's last tap is too long ago for the browser, a dialog asks
 * for another one.
 */
export const writeInvitation = (
  invitation: Parameters<typeof distribute>[1],
  recipients: readonly string[],
): void => {
  const phones = recipients.filter((recipient) => parsePhoneNumber(recipient))
  if (!phones.length) return
  const write = () => distribute(DistributeType.SMS, invitation, { recipients: phones })
  if (hasRecentTap()) write()
  else {
    showAlert({
      title: common.share(),
      message: phones.join("\n"),
      buttons: [
        { label: common.cancel(), role: "cancel" },
        { label: common.ok(), onPress: write },
      ],
    })
  }
}
