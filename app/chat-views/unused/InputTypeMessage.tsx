/*
 * Combines a text field, content of the caller and a bar of buttons around one stored text held by
 * `useStoredText`. The field and the bar both receive that `text`, so typing and the bar's buttons
 * work on the same value. What the user sees is drawn by `FieldText`, while callers receive the
 * stored form. Text comes in through `value` or the `setValue` given on mount, and goes out
 * through the change and send callbacks.
 */
import { type ReactNode, useEffect } from "react"
import { type TextInputProps, View } from "react-native"
import { SCALE } from "@/foundation"
import { Input, type StyleBlocks, useStyles } from "@/ui"
import { ActionBar, type ActionBarProps } from "../composers/ActionBar"
import { icons } from "../composers/icons"
import { FieldText } from "./FieldText"
import { type StoredTextEvent, useStoredText } from "./useStoredText"

/** A composer for messages with mentions, attachments and paid content. */
export const InputTypeMessage = (props: InputTypeMessageProps) => {
  const { value, users, disabled = false, canExpand = false, children } = props
  const { isClearOnSend = true, isTopicRequired = false, onLongSend } = props
  const [styles] = useStyles([blocks])
  const text = useStoredText({ firstValue: value, users, onChange: props.onChangeText })
  const { change, focus } = text

  // This runs on mount and when `value` changes. If the user has turned "a" into "ab" and the
  // caller passes "a" again, "ab" stays. `change` must keep its identity between renders, or typed
  // text would be reset. The mount callback runs after this effect, so a text set there isn't
  // overwritten by the first `value`.
  useEffect(() => change(value ?? ""), [value, change])
  // biome-ignore lint/correctness/useExhaustiveDependencies: only on mount
  useEffect(() => props.onMount?.({ setValue: change, focus }), [])

  // `onSend` is also called with an empty text, so callers have to handle that. The text is
  // cleared only after the callback has received it.
  const send = () => {
    const storedText = text.getValue()
    if (isTopicRequired && !storedText.endsWith("#")) text.insertMarker("#")
    props.onSend?.(storedText)
    if (storedText && isClearOnSend) change("")
  }
  // Keyed by icon name, to filter `icons` while keeping their order. Attachments and paid content
  // are offered only if the caller handles them.
  const isOffered = {
    "hashtag-square": true,
    at: true,
    clip: Boolean(props.onAttach),
    "paid-variant": Boolean(props.onPressPaidVariant),
  }
  // The props after `{...props}` on the action bar replace what the caller passed under the same
  // names. `onCursorChanged` is skipped while the text ends with "#", so it fires for "#ab" but
  // not for a bare "#".
  return (
    <View style={styles.box}>
      <Input
        {...text.field}
        testID="chat_message_input"
        disabled={disabled}
        placeholder={props.placeholder}
        onFocus={props.onFocus}
        onBlur={props.onBlur}
        onContentSizeChange={props.handleContentSizeChange}
        onSelectionChange={(event) => {
          props.onSelectionChange?.(event)
          if (!text.getValue().endsWith("#")) props.onCursorChanged?.(text.getWord())
        }}
        onFocusStyle={blocks.line}
        containerStyle={[blocks.field, canExpand && blocks.besideButton]}
        inputContainerStyle={blocks.line}
        inputStyle={blocks.text}
      >
        {text.value && <FieldText value={text.value} show={text.show} style={letters} />}
      </Input>
      {children}
      <ActionBar
        {...props}
        icons={icons.filter((icon) => isOffered[icon])}
        text={text}
        isRaised={Boolean(children)}
        onPressSend={send}
        onLongPressSend={onLongSend && (() => onLongSend(text.getValue()))}
      />
    </View>
  )
}

export type InputTypeMessageProps = Pick<
  TextInputProps,
  "placeholder" | "onFocus" | "onBlur" | "onSelectionChange"
> &
  Omit<ActionBarProps, "icons" | "text" | "isRaised" | "onPressSend" | "onLongPressSend"> & {
    /** The stored text. A new value replaces the text that the user has typed. */
    value?: string
    /** Clears the text after sending it. */
    isClearOnSend?: boolean
    /** Leaves space on the right for a button of the caller. */
    canExpand?: boolean
    onChangeText?: (event: StoredTextEvent) => void
    onSend?: (value: string) => void
    /**
     * Receives the current text like `onSend`, but the composer neither clears it nor adds a
     * marker.
     */
    onLongSend?: (value: string) => void
    /** Called on mount, for callers that change the text themselves. */
    onMount?: (composer: { setValue: (text: string) => void; focus: () => void }) => void
    /** Called with the word before the caret. */
    onCursorChanged?: (lastWord: string) => void
    handleContentSizeChange?: TextInputProps["onContentSizeChange"]
    /** Shown between the text and the buttons. */
    children?: ReactNode
  }

/**
 * Shared by the field and the text drawn over it. If only one of them changed, the caret would no
 * longer match the visible letters.
 */
const letters = { fontSize: "$bigFontSize", lineHeight: 21 } as const

/**
 * The field grows from one line of 21 to 105, which is five lines, times `SCALE`. `besideButton`
 * wins over the horizontal padding on the right side only.
 */
const blocks = {
  box: { backgroundColor: "#fff" },
  field: { paddingTop: 10, paddingHorizontal: 16 },
  besideButton: { paddingRight: 54 },
  line: { minHeight: 0, borderBottomWidth: 0 },
  text: {
    minHeight: 21,
    maxHeight: 105 * SCALE,
    paddingVertical: 0,
    ...letters,
    caretColor: "$primaryColor",
  },
} satisfies StyleBlocks
