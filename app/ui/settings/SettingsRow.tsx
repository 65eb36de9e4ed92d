import { LabelWithAction, type LabelWithActionProps } from "../components"
import type { StyleBlocks } from "../theme"

/** What the rows of settings have in common: their size and their texts. */
export const SettingsRow = ({ disabled = false, ...rest }: SettingsRowProps) => (
  <LabelWithAction
    {...rest}
    disabled={disabled}
    // Labels are never cut: translations and large letters make them long.
    numberOfLinesForText={0}
    numberOfLines={2}
    containerStyle={[blocks.row, disabled && blocks.disabled]}
    containerRowStyle={blocks.content}
    leftContainerStyle={blocks.start}
    rightContainerStyle={blocks.end}
    textStyle={blocks.text}
  />
)

export type SettingsRowProps = Pick<
  LabelWithActionProps,
  | "text"
  | "description"
  | "onPress"
  | "disabled"
  | "testID"
  | "role"
  | "aria-checked"
  | "actionElement"
>

const blocks = {
  row: { paddingVertical: 10, paddingHorizontal: 16 },
  disabled: { opacity: 0.6 },
  content: { minHeight: 40 },
  start: { maxWidth: "100%" },
  end: { alignSelf: "center" },
  text: { fontSize: "$middleDownFontSize", hyphens: "auto" },
} satisfies StyleBlocks
