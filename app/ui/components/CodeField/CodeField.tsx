import { type MouseEvent, type Ref, useState } from "react"
import { Text as PlainText, StyleSheet, TextInput, View } from "react-native"
import type { Frame } from "@/platform/animations"
import { AnimatedView } from "../../animations"
import { type StyleBlocks, useStyles } from "../../theme"
import { CODE_LENGTH, readCode } from "./readCode"

/**
 * Shows a cell for each digit of a code. A single field covers all cells, so that the whole code
 * can be pasted or auto-filled. Pressing a digit removes it and the following ones.
 */
export const CodeField = ({
  code,
  isSecret = false,
  onChange,
  onSubmit,
  isBusy,
  label,
  testID = "code_input",
  ref,
}: CodeFieldProps) => {
  const [styles] = useStyles([blocks])
  const [isFocused, setFocused] = useState(false)
  const clearFrom = ({ nativeEvent, currentTarget }: MouseEvent<HTMLElement>) => {
    const cell = Math.floor((nativeEvent.offsetX / currentTarget.clientWidth) * CODE_LENGTH)
    if (cell < code.length) onChange(code.slice(0, cell))
  }
  return (
    <View testID="code_container" style={[styles.frame, isBusy && styles.busy]}>
      {CELLS.map((cell) => {
        const isNext = isFocused && cell === Math.min(code.length, CODE_LENGTH - 1)
        return (
          <View key={cell} aria-hidden style={[styles.cell, isNext && styles.nextCell]}>
            <PlainText style={styles.digit}>{isSecret && code[cell] ? "•" : code[cell]}</PlainText>
            {isNext && !code[cell] && (
              <AnimatedView animation={blink} iterationCount="infinite" style={styles.cursor} />
            )}
          </View>
        )
      })}
      <TextInput
        ref={ref}
        {...invisible}
        testID={testID}
        accessibilityLabel={label}
        value={code}
        onChangeText={(typed) => onChange(readCode(typed))}
        onSubmitEditing={onSubmit}
        submitBehavior="submit"
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        inputMode="numeric"
        autoComplete={isSecret ? "off" : "one-time-code"}
        autoFocus
        onClick={clearFrom}
        style={styles.field}
      />
    </View>
  )
}

export type CodeFieldProps = {
  /** The digits entered so far. */
  code: string
  /** Shows dots instead of the digits. */
  isSecret?: boolean
  onChange: (code: string) => void
  onSubmit?: () => void
  /** Whether the code is being verified or saved. */
  isBusy: boolean
  label: string
  testID?: string
  ref?: Ref<TextInput>
}

/** For theme/page.css, which also hides selected text. */
const invisible = { dataSet: { invisible: true } }

const CELLS = Array.from({ length: CODE_LENGTH }, (_, cell) => cell)

const blink: readonly Frame[] = [
  { at: 0, opacity: 1 },
  { at: 0.5, opacity: 1 },
  { at: 0.6, opacity: 0 },
  { at: 0.9, opacity: 0 },
  { at: 1, opacity: 1 },
]

const blocks = {
  frame: {
    flexDirection: "row",
    justifyContent: "space-around",
    alignSelf: "center",
    width: 300,
    maxWidth: "100%",
  },
  busy: { opacity: 0.5 },
  cell: {
    alignItems: "center",
    justifyContent: "center",
    width: 56,
    height: 56,
    borderBottomWidth: 2,
    borderBottomColor: "$neutralLighterColor",
  },
  nextCell: { borderBottomColor: "$primaryColor" },
  digit: { color: "$darkColor", fontSize: 28, lineHeight: 36 },
  cursor: {
    position: "absolute",
    width: 2,
    height: 28,
    backgroundColor: "$primaryColor",
  },
  // The text is invisible, because the cells show it. The field must stay usable for auto-fill.
  field: {
    ...StyleSheet.absoluteFill,
    color: "transparent",
    caretColor: "transparent",
    fontSize: 16,
  },
} satisfies StyleBlocks
