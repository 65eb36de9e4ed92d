/*
 * Renders one topic as a touchable line that acts as a checkbox for assistive technology. It
 * doesn't toggle anything itself: a press calls `onPress`, and the mark follows `isSelectedTopic`.
 */
import { memo } from "react"
import { SCALE } from "@/foundation"
import { TouchableHighlight } from "../../components/Touchable"
import { Icon } from "../../icons"
import { ParsedText } from "../../richText"
import { lato, type StyleBlocks, useStyles } from "../../theme"

/** A topic in the list of forward targets, below its room. */
export const TopicItem = memo(
  ({ name, searchValue, isSelectedTopic = false, onPress }: TopicItemProps) => {
    const [styles] = useStyles([blocks])
    // Both icons have the same size, so the name stays in place when the selection changes.
    return (
      <TouchableHighlight
        accessibilityRole="checkbox"
        aria-checked={isSelectedTopic}
        onPress={onPress}
        style={styles.container}
      >
        {isSelectedTopic ? (
          <Icon name="checkbox" size={22} color="$primaryColor" />
        ) : (
          <Icon name="hashtag-square-filled" size={22} color="$neutralLighterColor" />
        )}
        <ParsedText
          disableCallback
          numberOfLines={Math.round(SCALE)}
          searchValue={searchValue}
          style={blocks.name}
          styleSearch={blocks.name}
        >
          {name}
        </ParsedText>
      </TouchableHighlight>
    )
  },
)

export type TopicItemProps = {
  /**
   * Shown as given, without a "#" in the text, since the icon already has one.
   */
  name: string
  /**
   * Left out for the entry that creates a topic, whose name is a fixed label and not a search
   * result.
   */
  searchValue?: string
  isSelectedTopic?: boolean
  onPress?: () => void
}

/**
 * The name ignores pointer events, so a press on the text reaches the touchable line.
 */
const blocks = {
  container: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 44,
    // Aligns the topic with the room's name.
    paddingLeft: 72,
    paddingRight: 16,
  },
  name: {
    ...lato.medium,
    flexShrink: 1,
    color: "$darkColor",
    fontSize: "$middleFontSize",
    pointerEvents: "none",
  },
} satisfies StyleBlocks
