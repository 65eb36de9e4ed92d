/*
 * Shows the room's description and reacts to presses: editors open the editor with a short press,
 * others copy the text, and a long press copies for both. A successful copy sets a flag that shows
 * a message over the rows above, and an effect takes the flag back after three seconds.
 */
import { useEffect, useState } from "react"
import { View } from "react-native"
import { useApi } from "@/data/hooks"
import { type Room, RoomDescriptionJSONSchema } from "@/data/protocol"
import { common, failureAlert, hapticTrigger, MAX_ROOM_DESCRIPTION_LENGTH } from "@/foundation"
import { copyText } from "@/platform/links"
import { editValue } from "@/screens/edit"
import { InfoLabelWithHeadline, type StyleBlocks, TipMessage } from "@/ui"

/** Pressing the description edits or copies it, depending on the rights of the viewer. */
export const RoomDescription = ({ room, isEditable }: { room: Room; isEditable: boolean }) => {
  const updateRoom = useApi("updateRoom")
  const [isCopied, setCopied] = useState(false)
  // Copying again while the message is visible leaves the flag unchanged, so the three seconds
  // count from the first copy. The cleanup stops the timer if the component goes away earlier.
  useEffect(() => {
    if (!isCopied) return
    const timer = setTimeout(() => setCopied(false), 3000)
    return () => clearTimeout(timer)
  }, [isCopied])

  const { id, description } = room
  // Readers don't see an empty description at all. Editors do, with a placeholder, as they need
  // something to press.
  if (!description && !isEditable) return null
  const confirmCopy = () => {
    setCopied(true)
    hapticTrigger()
  }
  // Does nothing without a description, so the placeholder can't end up on the clipboard. The
  // confirmation waits until copying has succeeded.
  const copy = () => description && copyText(description).then(confirmCopy, failureAlert)
  const edit = () =>
    editValue({
      title: common.description(),
      value: description ?? "",
      schema: RoomDescriptionJSONSchema,
      inputProps: { maxLength: MAX_ROOM_DESCRIPTION_LENGTH, multiline: true },
      // The parameter hides the outer `description`: what is sent is the edited text, not the one
      // from the room.
      save: (description) => updateRoom({ id, description }),
    })
  return (
    <View>
      <TipMessage
        isVisible={isCopied}
        isSlideDown
        iconName="copy"
        message={common.copied()}
        style={blocks.banner}
      />
      <InfoLabelWithHeadline
        headlineText={common.description()}
        text={description || common.noDescription()}
        onPress={isEditable ? edit : copy}
        onLongPress={copy}
        containerStyle={blocks.container}
        textStyle={!description && blocks.placeholder}
      />
    </View>
  )
}

const blocks = {
  // Covers the rows above instead of moving the description.
  banner: { position: "absolute", right: 0, bottom: "100%", left: 0, zIndex: 1 },
  container: { marginVertical: 10, marginHorizontal: 16 },
  placeholder: { color: "$neutralColor" },
} satisfies StyleBlocks
