/*
 * Renders a text field with a send button and keeps a "#" in the field while it has focus. The
 * text itself is held by useStoredText: the automatic "#", the reset after sending and the
 * caller's setValue all go through its change function, and an effect reports the resulting value
 * to the caller. Sending hands the text over first and clears it afterwards.
 */
import { useEffect, useState } from "react"
import { type TextInputProps, View } from "react-native"
import { controls } from "@/foundation"
import { keepingFocus } from "@/platform/inputs"
import { Icon, Input, type StyleBlocks, useStyles } from "@/ui"
import { FieldText } from "./FieldText"
import { wordBefore } from "./textTokens"
import { useStoredText } from "./useStoredText"

/** A composer for messages that start with the name of their topic. */
export const InputTypeMessageAll = (props: InputTypeMessageAllProps) => {
  const { placeholder, onFocus, onBlur, onChangeText, onSend, onMount, onLongSend } = props
  const [styles] = useStyles([blocks])
  const { value, field, show, change, focus } = useStoredText()
  const [isFocused, setIsFocused] = useState(false)
  // A lone "#" doesn't count as text: its length is 1, so the button stays disabled, while "#a"
  // has length 2 and enables it.
  const hasText = value.length > 1

  // biome-ignore lint/correctness/useExhaustiveDependencies: report only changes of the text
  useEffect(() => onChangeText?.({ value, lastWord: wordBefore(value) }), [value])
  // Runs after focus and after a change of the text, so an emptied field gets its "#" back:
  // deleting the last character gives "", and the effect sets "#" again. The same happens after a
  // send if the field is still focused. Without the focus check, an untouched field would be
  // filled too and hide its placeholder.
  useEffect(() => {
    if (isFocused && !value) change("#")
  }, [isFocused, value, change])
  // biome-ignore lint/correctness/useExhaustiveDependencies: only on mount
  useEffect(() => onMount?.({ setValue: change, focus }), [])

  return (
    <View style={styles.row}>
      <Input
        {...field}
        testID="chat_message_input"
        placeholder={placeholder}
        onFocus={(event) => {
          setIsFocused(true)
          onFocus?.(event)
        }}
        onBlur={(event) => {
          setIsFocused(false)
          onBlur?.(event)
        }}
        onFocusStyle={blocks.line}
        containerStyle={blocks.field}
        inputContainerStyle={blocks.line}
        inputStyle={blocks.text}
      >
        {value && <FieldText value={value} show={show} style={letters} />}
      </Input>
      <View {...keepingFocus}>
        <Icon
          testID="send_button"
          accessibilityLabel={controls.send()}
          name="send-pelno-filled"
          size={28}
          color={hasText ? "$primaryColor" : "$neutralLighterColor"}
          disabled={!hasText}
          onPress={() => {
            // The text is passed on before it is cleared. A long press passes it on without
            // clearing it.
            onSend?.(value)
            change("")
          }}
          onLongPress={onLongSend && (() => onLongSend(value))}
        />
      </View>
    </View>
  )
}

export type InputTypeMessageAllProps = Pick<
  TextInputProps,
  "placeholder" | "onFocus" | "onBlur"
> & {
  /**
   * Also called on mount, with the initial text.
   */
  onChangeText?: (event: { value: string; lastWord: string }) => void
  onSend?: (value: string) => void
  onLongSend?: (value: string) => void
  /** Called on mount, for callers that change the text themselves. */
  onMount?: (composer: { setValue: (text: string) => void; focus: () => void }) => void
}

const letters = { fontSize: "$middleFontSize", lineHeight: 20 } as const

const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 22,
    paddingHorizontal: 16,
    borderTopWidth: 0.5,
    borderTopColor: "$neutralLighterColor",
    backgroundColor: "#fff",
  },
  field: { flex: 1, minWidth: 0 },
  line: { borderBottomWidth: 0 },
  text: { maxHeight: 200, ...letters },
} satisfies StyleBlocks
