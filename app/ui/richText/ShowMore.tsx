import { useState } from "react"
import type { GestureResponderEvent } from "react-native"
import { common } from "@/foundation"
import { Text } from "../components/Text"
import { TouchableOpacity } from "../components/Touchable"
import { type StyleBlocks, useStyles } from "../theme"
import type { TextPressEvent } from "./MarkedPart"
import { ParsedText } from "./ParsedText"
import { shortenText } from "./shortenText"

/** Shows the beginning of a long text, with a button to show the rest. */
export const ShowMore = ({
  value,
  maxLength,
  searchValue,
  onPressWord,
  onLongPressItem,
  isMultiSelectEnabled = false,
  isNamed = false,
  testID,
}: ShowMoreProps) => {
  const [styles] = useStyles([blocks])
  const [isExpanded, setExpanded] = useState(false)
  const beginning = shortenText(value, maxLength)
  return (
    <>
      <TouchableOpacity
        accessibilityRole="none"
        // Don't fade the text when the user scrolls or holds it to open the menu.
        activeOpacity={1}
        delayLongPress={500}
        disabled={isMultiSelectEnabled}
        onLongPress={onLongPressItem}
        tabIndex={-1}
        testID={testID}
      >
        <ParsedText
          onLongPress={onLongPressItem}
          onPress={onPressWord}
          searchValue={searchValue}
          isNamed={isNamed && !isExpanded}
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
  /** Longer texts are shortened, and so are texts with very many lines. */
  maxLength: number
  searchValue?: string
  onPressWord?: (event: TextPressEvent) => void
  onLongPressItem?: (press: GestureResponderEvent) => void
  /** The user is selecting messages, so a long press on the text does nothing. */
  isMultiSelectEnabled?: boolean
  /** Screen readers read the beginning of the text as part of the row's name. */
  isNamed?: boolean
  testID?: string
}

const blocks = {
  content: { color: "$darkColor", fontSize: "$bigFontSize", lineHeight: 22 },
  // Padding with a negative margin enlarges the touch area without changing the layout.
  toggle: { alignSelf: "flex-start", paddingVertical: 9, marginVertical: -9 },
  toggleText: { color: "$primaryColor" },
} satisfies StyleBlocks
