import { useState } from "react"
import type { GestureResponderEvent } from "react-native"
import { common } from "@/foundation"
import { Text } from "../components/Text"
import { TouchableOpacity } from "../components/Touchable"
import { type StyleBlocks, useStyles } from "../theme"
import type { TextPressEvent } from "./MarkedPart"
import { ParsedText } from "./ParsedText"
import { shortenText } from "./shortenText"

/** Shows the beginning of a long text, and the rest when asked to. */
export const ShowMore = ({
  value,
  maxLength,
  searchValue,
  onPressWord,
  onLongPressItem,
  isMultiSelectEnabled = false,
}: ShowMoreProps) => {
  const [styles] = useStyles([blocks])
  const [isExpanded, setExpanded] = useState(false)
  const beginning = shortenText(value, maxLength)
  return (
    <>
      <TouchableOpacity
        accessibilityRole="none"
        // A finger that scrolls, or holds the text for its menu, must not make it fade.
        activeOpacity={1}
        delayLongPress={500}
        disabled={isMultiSelectEnabled}
        onLongPress={onLongPressItem}
        tabIndex={-1}
      >
        <ParsedText
          onLongPress={onLongPressItem}
          onPress={onPressWord}
          searchValue={searchValue}
          style={styles.content}
        >
          {isExpanded ? value : beginning}
        </ParsedText>
      </TouchableOpacity>
      {beginning !== value && (
        <TouchableOpacity
          aria-expanded={isExpanded}
          onPress={() => setExpanded(!isExpanded)}
          style={styles.toggle}
        >
          <Text style={[styles.content, styles.toggleText]}>
            {isExpanded ? common.showLess() : `...${common.showMore()}`}
          </Text>
        </TouchableOpacity>
      )}
    </>
  )
}

export type ShowMoreProps = {
  value: string
  /** Texts with more characters are cut, and those with very many lines. */
  maxLength: number
  searchValue?: string
  onPressWord?: (event: TextPressEvent) => void
  onLongPressItem?: (press: GestureResponderEvent) => void
  /** Messages are being selected: the text takes no long press then. */
  isMultiSelectEnabled?: boolean
}

const blocks = {
  content: { color: "$darkColor", fontSize: "$bigFontSize", lineHeight: 22 },
  // Its target is larger than the line that it takes.
  toggle: { alignSelf: "flex-start", paddingVertical: 9, marginVertical: -9 },
  toggleText: { color: "$primaryColor" },
} satisfies StyleBlocks
