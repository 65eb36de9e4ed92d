import { common, errors, hapticTrigger } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { TypeTipMessage } from "@/ui"
import type { TipOfList } from "./types"

/** Deletes the messages once the viewer has confirmed it, and tells how that went. */
export const askToDelete = (
  ids: readonly string[],
  {
    deleteMessages,
    onShowTipMessage,
    onConfirm,
  }: {
    /** False when not all of them could be deleted. */
    deleteMessages: (selection: { ids: readonly string[] }) => Promise<boolean>
    onShowTipMessage: (tip: TipOfList) => void
    onConfirm?: () => void
  },
): void => {
  const { length } = ids
  const remove = async () => {
    onConfirm?.()
    const isDeleted = await deleteMessages({ ids })
    await new Promise((resolve) => setTimeout(resolve, UNTIL_BANNER))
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
