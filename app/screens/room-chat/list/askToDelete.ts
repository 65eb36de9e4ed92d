import { common, errors, hapticTrigger, sleep } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { showWaiting } from "@/platform/inputs"
import { type Banner, TypeTipMessage } from "@/ui"

/**
 * Asks the viewer to confirm, deletes the messages, and shows a banner with the result. Until then, the
 * messages are pale.
 */
export const askToDelete = (
  ids: readonly string[],
  {
    deleteMessages,
    onShowTipMessage,
    onConfirm,
  }: {
    /** Resolves with false if some messages couldn't be deleted. */
    deleteMessages: (selection: { ids: readonly string[] }) => Promise<boolean>
    onShowTipMessage: (banner: Banner) => void
    onConfirm?: () => void
  },
): void => {
  const { length } = ids
  const remove = async () => {
    onConfirm?.()
    const deletion = deleteMessages({ ids })
    showWaiting(ids, deletion)
    const isDeleted = await deletion
    await sleep(UNTIL_BANNER)
    hapticTrigger()
    onShowTipMessage(
      isDeleted
        ? { message: common.deletedMessages({ length }), iconName: "trash-bold" }
        : { message: errors.somethingWentWrong(), type: TypeTipMessage.Error },
    )
  }
  showAlert({
    title: common.deleteMessages({ length }),
    buttons: [
      { label: common.cancel(), role: "cancel" },
      { label: common.delete(), role: "destructive", onPress: remove },
    ],
  })
}

const UNTIL_BANNER = 300
