import { memo, type RefObject, useEffect, useRef, useState } from "react"
import { type TextInput, View } from "react-native"
import { iconNames, TopicMark } from "@/chat-views"
import { useAttachment } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { AttachmentType, controls, MEDIA_PROPS, SCALE } from "@/foundation"
import { keepingFocus } from "@/platform/inputs"
import { ActionSheet, Icon, type StyleBlocks, useStyles } from "@/ui"
import type { BottomBarProps, ComposerAttachments } from "../types"
import { getAttachChoices, getPaidChoices } from "./choices"
import type { ActionIcon } from "./visibleIcons"

/** What can be put into a message or go with it, and the way to send it. */
export const BottomBarActions = memo(
  ({
    inputRef,
    icons,
    isInert,
    isSendVisible,
    isSendDisabled,
    isTopicRequired,
    onSign,
    onChangeAttachments,
    handleSend,
    ...chat
  }: BottomBarActionsProps) => {
    const [styles] = useStyles([blocks])
    const { handler: pickFiles, attachments: pickedFiles } = useAttachment(MEDIA_PROPS)
    useEffect(() => {
      if (pickedFiles?.length) onChangeAttachments(pickedFiles)
    }, [pickedFiles, onChangeAttachments])

    const [sheet, setSheet] = useState<"clip" | "paid-variant">()
    const [isSheetOpen, setIsSheetOpen] = useState(false)
    const opening = useRef<ReturnType<typeof setTimeout>>(undefined)
    useEffect(() => () => clearTimeout(opening.current), [])

    const press = (icon: ActionIcon) => {
      if (icon === "hashtag-square" || icon === "at") {
        onSign(icon === "at" ? "@" : "#")
        inputRef.current?.focus()
        return
      }
      inputRef.current?.blur()
      setSheet(icon)
      clearTimeout(opening.current)
      opening.current = setTimeout(() => setIsSheetOpen(true), KEYBOARD_HIDES)
    }
    const choices =
      sheet === "clip"
        ? getAttachChoices(chat, {
            pickFiles: () => pickFiles({ type: AttachmentType.FILES }),
            onChangeAttachments,
          })
        : getPaidChoices(chat)

    return (
      <View {...keepingFocus} style={styles.row}>
        {icons.map((icon) => (
          <Icon
            key={icon}
            testID={icon}
            accessibilityLabel={iconNames[icon]()}
            name={icon}
            size={24}
            color={isInert ? "$neutralLighterColor" : "$neutralColor"}
            disabled={isInert}
            onPress={() => press(icon)}
          />
        ))}
        {isSendVisible && (
          <View style={styles.send}>
            <Icon
              testID="send_button"
              accessibilityLabel={controls.send()}
              name="send-pelno-filled"
              size={28}
              color={isSendDisabled ? "$neutralColor" : "$primaryColor"}
              disabled={isSendDisabled}
              onPress={handleSend}
            />
            {isTopicRequired && <TopicMark />}
          </View>
        )}
        <ActionSheet
          isVisible={isSheetOpen}
          actions={choices}
          onClose={() => setIsSheetOpen(false)}
        />
      </View>
    )
  },
)

export type BottomBarActionsProps = Pick<
  BottomBarProps,
  "room" | "topic" | "viewer" | "contactDirectChat" | "onSend"
> & {
  inputRef: RefObject<TextInput | null>
  icons: readonly ActionIcon[]
  roomMembers: readonly User[]
  /** Somebody has paid for the edited message: nothing can be added to it. */
  isInert: boolean
  isSendVisible: boolean
  isSendDisabled: boolean
  isTopicRequired: boolean
  /** Begins a mention or the name of a topic. */
  onSign: (sign: "#" | "@") => void
  onChangeAttachments: (attachments: ComposerAttachments) => void
  handleSend: () => void
}

/** Milliseconds. */
const KEYBOARD_HIDES = 200

const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 22,
    minHeight: 24 + 24 * SCALE,
    paddingHorizontal: 16,
  },
  send: { marginLeft: "auto" },
} satisfies StyleBlocks
