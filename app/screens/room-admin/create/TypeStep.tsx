/*
 * Shows the wizard's first step, a radio group for the kind of room and, where it applies, a
 * second one for open or closed. Each choice goes through `change` and comes back in `room`, which
 * decides what is checked. Groups and channels continue with the info step. A direct chat skips it
 * and goes straight to choosing the other person.
 */
import { useApi } from "@/data/hooks"
import { isYulp, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { ChoiceRow, SettingsSection, WizardStep } from "@/ui"
import { texts } from "./texts"
import type { ChangeRoom, NewRoom } from "./useNewRoom"
import type { CreateRoom } from "./useRoomCreation"

/** Asks for the kind of room, and whether everybody may join it. */
export const TypeStep = (props: TypeStepProps) => {
  const { room, hasInput, change, createRoom, canBeOffice } = props
  const getDirectContacts = useApi("getAllMembersFromDirectRooms")
  // Until the user chooses, `opened` is false for somebody who may create an office and true for
  // everybody else.
  const { type, opened, isOfficial } = room

  // Sets all three values at once, so that they never contradict each other. From a closed channel
  // to a group, both can be open and `opened` stays false. From a direct chat to a group, the old
  // value wasn't a choice, so `opened` becomes true. To a direct chat or an office, it becomes
  // false.
  const choose = (type: RoomType, isOfficial = false) => {
    const next = { type, isOfficial }
    // The user's choice between open and closed is kept while they compare groups and channels.
    change({ ...next, opened: canBeOpen(next) && (!canBeOpen(room) || opened) })
  }
  // For a group or channel, only the step changes, and the same screen then renders the info step.
  // For a direct chat, the list of people to leave out is fetched at the press, not while
  // rendering.
  const proceed = () => {
    if (type !== RoomType.DIRECT) return change({ step: "info" })
    Navigation.navigate("MembersAdd", {
      handler: createRoom,
      props: { isDirect: true, customActionTitle: texts.create() },
      multiple: false,
      excludeUsers: getDirectContacts(),
    })
  }

  // The rows are built before the return because their order depends on the app. As they are
  // rendered from an array, each needs a `key`.
  const direct = (
    <ChoiceRow
      key="direct"
      text={texts.directType()}
      description={texts.directTypeDescription()}
      isChosen={type === RoomType.DIRECT}
      onPress={() => choose(RoomType.DIRECT)}
      testID="direct_radiobutton"
    />
  )
  // An official office is a group as well. Without the check of `isOfficial`, both rows would be
  // checked at once.
  const group = (
    <ChoiceRow
      key="group"
      text={texts.groupType()}
      description={texts.groupTypeDescription()}
      isChosen={type === RoomType.GROUP && !isOfficial}
      onPress={() => choose(RoomType.GROUP)}
      testID="group_radiobutton"
    />
  )
  const channel = (
    <ChoiceRow
      key="channel"
      text={texts.channelType()}
      description={texts.channelTypeDescription()}
      isChosen={type === RoomType.CHANNEL}
      onPress={() => choose(RoomType.CHANNEL)}
      testID="channel_radiobutton"
    />
  )
  return (
    <WizardStep
      testID="room_add"
      hasInput={hasInput}
      title={texts.typeHeadline()}
      buttons={[{ title: texts.continue(), action: proceed, testID: "second_step_button" }]}
    >
      <SettingsSection role="radiogroup" accessibilityLabel={texts.typeHeadline()}>
        {isYulp ? [direct, group, channel] : [channel, group, direct]}
        {canBeOffice && (
          <ChoiceRow
            text={texts.officialOfficeType()}
            description={texts.officialOfficeTypeDescription()}
            isChosen={isOfficial}
            onPress={() => choose(RoomType.GROUP, true)}
            testID="officialOffice_radiobutton"
          />
        )}
      </SettingsSection>
      {canBeOpen(room) && (
        <SettingsSection
          role="radiogroup"
          accessibilityLabel={`${texts.openedRoom()} / ${texts.closedRoom()}`}
          isSeparated
        >
          <ChoiceRow
            text={texts.openedRoom()}
            description={texts.openedRoomDescription()}
            isChosen={opened}
            onPress={() => change({ opened: true })}
            testID="open_radiobutton"
          />
          <ChoiceRow
            text={texts.closedRoom()}
            description={texts.closedRoomDescription()}
            isChosen={!opened}
            onPress={() => change({ opened: false })}
            testID="closed_radiobutton"
          />
        </SettingsSection>
      )}
    </WizardStep>
  )
}

type TypeStepProps = {
  room: NewRoom
  hasInput: boolean
  change: ChangeRoom
  createRoom: CreateRoom
  /** Whether the user may create an official office. */
  canBeOffice: boolean
}

/** Direct chats and official offices are always closed. */
const canBeOpen = ({ type, isOfficial }: Pick<NewRoom, "type" | "isOfficial">): boolean =>
  type !== RoomType.DIRECT && !isOfficial
