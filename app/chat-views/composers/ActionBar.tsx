/*
 * Shows the row of buttons under a composer's text and turns presses into edits or choices. The
 * `#` and `@` icons write a marker into the text through the handlers in `text`, while the other
 * icons open a sheet whose actions are built from the bar's own props. The bar keeps only the
 * state of that sheet; sending is left to the parent.
 */
import { useEffect, useRef, useState } from "react"
import { View } from "react-native"
import { controls, SCALE } from "@/foundation"
import { keepingFocus } from "@/platform/inputs"
import { ActionSheet, Icon, type StyleBlocks, useStyles } from "@/ui"
import { type AttachProps, getAttachChoices, getPaidChoices, type PaidProps } from "./choices"
import { type ActionIcon, iconNames } from "./icons"
import { TopicMark } from "./TopicMark"

/** The buttons below the text of a composer, including the send button. */
export const ActionBar = (props: ActionBarProps) => {
  const { icons, text, disabled = false, isSendVisible = false, isRaised = false } = props
  const [styles] = useStyles([blocks])
  // Separate from the open flag, so the sheet keeps its actions when it closes.
  const [sheet, setSheet] = useState<"clip" | "paid-variant">("clip")
  const [isSheetOpen, setIsSheetOpen] = useState(false)
  const opening = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Without this, a timer still waiting at unmount would try to open the sheet of a bar that is
  // gone.
  useEffect(() => () => clearTimeout(opening.current), [])

  const press = (icon: ActionIcon) => {
    // After this branch, only the two icons that have a sheet remain, which is why `setSheet`
    // accepts `icon`. A new kind of icon needs a branch of its own or a new sheet.
    if (icon === "hashtag-square" || icon === "at") {
      text.insertMarker(icon === "at" ? "@" : "#")
      text.focus()
      return
    }
    text.blur()
    setSheet(icon)
    // A second press within the delay restarts it, so the sheet opens once, with the actions of
    // the last icon pressed.
    clearTimeout(opening.current)
    opening.current = setTimeout(() => setIsSheetOpen(true), KEYBOARD_HIDES)
  }
  return (
    <View {...keepingFocus} style={[styles.bar, isRaised && styles.raised]}>
      {icons.map((icon) => (
        <Icon
          key={icon}
          testID={icon}
          accessibilityLabel={iconNames[icon]()}
          name={icon}
          size={24}
          color={disabled ? "$neutralLighterColor" : "$neutralColor"}
          disabled={disabled}
          onPress={() => press(icon)}
        />
      ))}
      {isSendVisible && <SendButton {...props} />}
      <ActionSheet
        isVisible={isSheetOpen}
        actions={sheet === "clip" ? getAttachChoices(props) : getPaidChoices(props)}
        onClose={() => setIsSheetOpen(false)}
      />
    </View>
  )
}

export type ActionBarProps = AttachProps &
  PaidProps & {
    icons: readonly ActionIcon[]
    text: {
      /** Starts a new word with the marker at the caret. */
      insertMarker: (marker: "#" | "@") => void
      focus: () => void
      blur: () => void
    }
    /**
     * Affects the icons only. The send button follows `disabledSendButton`, so either can be
     * disabled without the other.
     */
    disabled?: boolean
    isSendVisible?: boolean
    disabledSendButton?: boolean
    /** Whether the message still needs the name of its topic. */
    isTopicRequired?: boolean
    /** Adds a shadow to separate the bar from the content above it. */
    isRaised?: boolean
    onPressSend: () => void
    onLongPressSend?: () => void
  }

const SendButton = (props: ActionBarProps) => {
  const { disabledSendButton = false, isTopicRequired, onPressSend, onLongPressSend } = props
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.send}>
      <Icon
        testID="send_button"
        accessibilityLabel={controls.send()}
        name="send-pelno-filled"
        size={28}
        color={disabledSendButton ? "$neutralColor" : "$primaryColor"}
        disabled={disabledSendButton}
        onPress={onPressSend}
        onLongPress={onLongPressSend}
      />
      {isTopicRequired && <TopicMark />}
    </View>
  )
}

/** In milliseconds. */
const KEYBOARD_HIDES = 200

/**
 * Only half of the minimum height grows with `SCALE`: it is 48 at a scale of 1 and 60 at 1.5. The
 * automatic margin pushes the send button to the far end, however many icons precede it.
 */
const blocks = {
  bar: {
    flexDirection: "row",
    alignItems: "center",
    gap: 22,
    minHeight: 24 + 24 * SCALE,
    paddingHorizontal: 16,
  },
  raised: { boxShadow: "0 -2px 4px rgba(0, 0, 0, .12)" },
  send: { marginLeft: "auto" },
} satisfies StyleBlocks
