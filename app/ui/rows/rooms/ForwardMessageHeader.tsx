/*
 * Draws a room's picture, its name with the topic names below, and optionally a button-like area
 * with an arrow for the topics. The selection and the open state are both props, so the caller
 * decides what is highlighted and where the arrow points. The header handles presses on the names
 * only, and only if `onPress` is given. `ForwardTargetRow` places it either inside a touchable
 * row, above a fixed list, or as the parent of a `CollapseView`.
 */
import { memo } from "react"
import { View } from "react-native"
import { controls, SCALE } from "@/foundation"
import { TouchableHighlight } from "../../components/Touchable"
import { Icon } from "../../icons"
import { ParsedText } from "../../richText"
import { lato, type StyleBlocks, useStyles } from "../../theme"
import { RoomAvatar } from "./RoomAvatar"

/** The header of a room in the list of forward targets, with the selected topics. */
export const ForwardMessageHeader = memo(
  ({
    roomName,
    topicName,
    roomImage,
    searchValue,
    isShowTopics = false,
    isSelectedTopics = false,
    hideButtonTopics = false,
    isVerifiedCreator,
    onPress,
  }: ForwardMessageHeaderProps) => {
    const [styles] = useStyles([blocks])
    // Shared by the topic names and the hashtag icon, so both change together with the selection.
    const color = isSelectedTopics ? "$primaryColor" : "$neutralColor"
    // Built once because the names go into either a touchable or a plain view below. An empty or
    // missing `topicName` leaves out the second line.
    const names = (
      <>
        <ParsedText
          disableCallback
          numberOfLines={Math.round(SCALE)}
          searchValue={searchValue}
          style={blocks.room}
          styleSearch={blocks.room}
        >
          {roomName}
        </ParsedText>
        {topicName && (
          <ParsedText
            disableCallback
            disableHashTag
            numberOfLines={1}
            searchValue={searchValue}
            style={[blocks.topic, { color }]}
            styleSearch={[blocks.topic, { color }]}
          >
            {`#${topicName}`}
          </ParsedText>
        )}
      </>
    )
    // The area with the arrow has no press handler of its own; in `ForwardTargetRow` the
    // surrounding `CollapseView` receives `onToggle`.
    return (
      <View style={styles.container}>
        <RoomAvatar
          name={roomName}
          image={roomImage}
          isVerified={isVerifiedCreator}
          containerStyle={isSelectedTopics && blocks.selectedPicture}
        />
        {onPress ? (
          <TouchableHighlight
            aria-pressed={isSelectedTopics}
            onPress={onPress}
            style={styles.names}
          >
            {names}
          </TouchableHighlight>
        ) : (
          <View style={styles.names}>{names}</View>
        )}
        {!hideButtonTopics && (
          <View
            role="button"
            tabIndex={0}
            aria-expanded={isShowTopics}
            accessibilityLabel={`${controls.chooseTopics()}, ${roomName}`}
            style={styles.icons}
          >
            <Icon name="hashtag-square" color={color} />
            <Icon
              name="arrow-down-bold"
              size={9}
              containerStyle={[blocks.arrow, isShowTopics && blocks.openArrow]}
              testID="open_list_topic_icon"
            />
          </View>
        )}
      </View>
    )
  },
)

export type ForwardMessageHeaderProps = {
  roomName?: string | null
  /** Several names are joined by " #". */
  topicName?: string
  roomImage?: string | null
  searchValue?: string
  isShowTopics?: boolean
  /**
   * Colours the topic names and the hashtag icon, and gives the picture a white background.
   */
  isSelectedTopics?: boolean
  hideButtonTopics?: boolean
  isVerifiedCreator?: boolean
  /** Called when the names are pressed. The row around them can have another action. */
  onPress?: () => void
}

/**
 * The texts ignore pointer events, so that a press on them reaches the touchable around them. In
 * `topic`, the weight comes after the spread font and therefore wins over a weight in it. The
 * names are at least 20 + 42 = 62 high with `SCALE` 1, and 83 with 1.5.
 */
const blocks = {
  container: { flexDirection: "row", alignItems: "center", gap: 12, paddingHorizontal: 16 },
  // The selected row has the background colour of the other avatars.
  selectedPicture: { backgroundColor: "#fff" },
  // Keeps right-to-left names aligned with the others.
  names: {
    flex: 1,
    alignItems: "flex-start",
    justifyContent: "center",
    gap: 2,
    minHeight: 20 + 42 * SCALE,
  },
  room: { ...lato.heavy, color: "$darkColor", fontSize: "$middleFontSize", pointerEvents: "none" },
  topic: { ...lato.heavy, fontSize: "$smallFontSize", fontWeight: "700", pointerEvents: "none" },
  icons: { flexDirection: "row", alignItems: "center", gap: 8 },
  arrow: { transitionProperty: "transform", transitionDuration: "300ms" },
  openArrow: { transform: [{ rotate: "180deg" }] },
} satisfies StyleBlocks
