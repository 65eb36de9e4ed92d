/*
 * Shows the wizard's second step, where a group or channel gets its picture, name and description.
 * The fields keep no state of their own: they read from `room` and write each edit back through
 * `change`, so going back and forth loses nothing. Continuing creates nothing yet. It hands
 * `createRoom` to the screen for choosing people, which calls it once the members are known.
 */
import { View } from "react-native"
import { useUpload } from "@/data/hooks"
import {
  hasVisibleText,
  isPelno,
  MAX_ROOM_DESCRIPTION_LENGTH,
  MAX_ROOM_NAME_LENGTH,
  RoomType,
} from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation, useScreenKey } from "@/platform/navigation"
import { InputCharacter, type StyleBlocks, useStyles, WizardStep } from "@/ui"
import { CategorySection } from "../info/CategorySection"
import { PictureField } from "./PictureField"
import { texts } from "./texts"
import type { ChangeRoom, NewRoom } from "./useNewRoom"
import type { CreateRoom } from "./useRoomCreation"

/** Asks for the picture, the name and the description of a group or channel. */
export const InfoStep = ({ room, hasInput, change, createRoom }: InfoStepProps) => {
  const [styles] = useStyles([blocks])
  // An untouched field is undefined in `room`. The defaults give the inputs an empty string
  // instead, so they are controlled from the first render on.
  const { type, name = "", description = "", image, selectedCategories = [] } = room
  const isChannel = type === RoomType.CHANNEL
  const picture = useUpload(`new room ${useScreenKey()}`, (image) => change({ image }))
  const namePlaceholder = isChannel ? texts.channelPlaceholder() : texts.groupPlaceholder()

  // A name of spaces or zero-width characters doesn't count. A running upload blocks the step too,
  // because `createRoom` holds the room of the render in which it is handed over: a picture that
  // arrives later would be missing from the request.
  const canProceed = hasVisibleText(name) && !picture.loading
  const proceed = () => {
    dismissKeyboard()
    Navigation.navigate("MembersAdd", {
      handler: createRoom,
      chosen: room.members,
      // Stores the choice with the room's other values. It comes back as `chosen` when the user
      // returns to this step and continues again.
      onChoose: (members: NewRoom["members"]) => change({ members }),
      props: { customActionTitle: texts.create() },
    })
  }
  return (
    <WizardStep
      testID="room_add"
      hasInput={hasInput}
      title={isChannel ? texts.infoChannelHeadline() : texts.infoGroupHeadline()}
      toPreviousStep={() => change({ step: undefined })}
      buttons={[
        {
          title: texts.continue(),
          action: canProceed ? proceed : undefined,
          loading: picture.loading,
          testID: "add_members_button",
        },
      ]}
    >
      <View style={styles.fields}>
        <PictureField {...picture} image={image} name={name} />
        <InputCharacter
          autoFocus
          isWrapped
          accessibilityLabel={namePlaceholder}
          placeholder={namePlaceholder}
          maxLength={MAX_ROOM_NAME_LENGTH}
          value={name}
          onChangeText={(name) => change({ name })}
          testID="room_name_input"
        />
        <InputCharacter
          multiline
          accessibilityLabel={texts.description()}
          placeholder={texts.description()}
          maxLength={MAX_ROOM_DESCRIPTION_LENGTH}
          value={description}
          onChangeText={(description) => change({ description })}
          testID="room_description_input"
        />
      </View>
      {isPelno && <CategorySection chosen={selectedCategories} isEditable />}
    </WizardStep>
  )
}

type InfoStepProps = {
  room: NewRoom
  hasInput: boolean
  change: ChangeRoom
  createRoom: CreateRoom
}

const blocks = {
  fields: { gap: 16, paddingVertical: 8, paddingHorizontal: 16 },
} satisfies StyleBlocks
