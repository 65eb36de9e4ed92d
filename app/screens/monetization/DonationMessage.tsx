/*
 * Shows the text from `getDonationMessage` in a labelled block and, if the viewer may edit, opens
 * the shared edit screen on press. The trimmed result goes to the room through `updateRoom`.
 */
import { string } from "yup"
import { useApi } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { DEFAULT_DONATION_MESSAGE, getDonationMessage } from "@/foundation"
import { editValue } from "@/screens/edit"
import { InfoLabelWithHeadline } from "@/ui"
import { texts } from "./texts"

/** The text that thanks people after they have donated. */
export const DonationMessage = ({ room, isEditable }: { room: Room; isEditable: boolean }) => {
  const updateRoom = useApi("updateRoom")
  const edit = () => {
    // `saved` is the stored field, which can differ from the displayed text. Comparing the input
    // with it keeps an unchanged default text savable, while a text that is already stored counts
    // as the same.
    const { id, donationMessage: saved } = room
    return editValue({
      title: texts.editDonationMessage(),
      value: getDonationMessage(room),
      schema: string().trim(),
      // The room can also adopt the default text, which is translated until then.
      isSame: (_, current) => current === saved,
      inputProps: { maxLength: MAX_LENGTH, multiline: true },
      // Input of only spaces is trimmed to "", which is falsy, so the default constant is stored
      // instead of an empty message.
      save: (text) => updateRoom({ id, donationMessage: text || DEFAULT_DONATION_MESSAGE }),
    })
  }
  return (
    <InfoLabelWithHeadline
      headlineText={texts.donationPersonalMessage()}
      text={getDonationMessage(room)}
      onPress={isEditable ? edit : undefined}
      containerStyle={blocks.message}
    />
  )
}

const MAX_LENGTH = 300

const blocks = { message: { marginVertical: 8, marginHorizontal: 16 } }
