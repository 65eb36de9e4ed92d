import { useEffect, useRef, useState } from "react"
import { View } from "react-native"
import { controls } from "@/foundation"
import { keepingFocus } from "@/platform/inputs"
import { ActionSheet, Icon, type StyleBlocks, useStyles } from "@/ui"
import { type AttachProps, getAttachChoices, getPaidChoices, type PaidProps } from "./choices"
import { iconNames, icons } from "./icons"
import { TopicMark } from "./TopicMark"
import type { useStoredText } from "./useStoredText"

/** What a composer offers beside its text, and the button that sends. */
export const ActionBar = (props: ActionBarProps) => {
  const { text, disabled = false, isSendVisible = false, isRaised, onAttach } = props
  const [styles] = useStyles([blocks])
  const [sheet, setSheet] = useState<"clip" | "paid-variant">("clip")
  const [isSheetOpen, setIsSheetOpen] = useState(false)
  const opening = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(opening.current), [])

  const press = (icon: (typeof icons)[number]) => {
    if (icon === "hashtag-square" || icon === "at") {
      text.insertMarker(icon === "at" ? "@" : "#")
      text.focus()
      return
    }
    text.blur()
    setSheet(icon)
    clearTimeout(opening.current)
    opening.current = setTimeout(() => setIsSheetOpen(true), KEYBOARD_HIDES)
  }
  const hasAction = { clip: onAttach, "paid-variant": props.onPressPaidVariant }
  return (
    <View {...keepingFocus} style={[styles.bar, isRaised && styles.raised]}>
      {icons
        .filter((icon) => !(icon in hasAction) || hasAction[icon as keyof typeof hasAction])
        .map((icon) => (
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
    text: ReturnType<typeof useStoredText>
    disabled?: boolean
    isSendVisible?: boolean
    disabledSendButton?: boolean
    /** The message still needs the name of its topic. */
    isTopicRequired?: boolean
    /** It stands out from what lies above it. */
    isRaised?: boolean
    onPressSend: () => void
    onLongSend?: (value: string) => void
  }

const SendButton = (props: ActionBarProps) => {
  const { text, disabledSendButton = false, isTopicRequired, onPressSend, onLongSend } = props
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
        onLongPress={onLongSend && (() => onLongSend(text.getValue()))}
      />
      {isTopicRequired && <TopicMark />}
    </View>
  )
}

/** Milliseconds. */
const KEYBOARD_HIDES = 200

const blocks = {
  bar: {
    flexDirection: "row",
    alignItems: "center",
    gap: 22,
    minHeight: 48,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  raised: { boxShadow: "0 -2px 4px rgba(0, 0, 0, .12)" },
  send: { minWidth: 28, marginLeft: "auto" },
} satisfies StyleBlocks
