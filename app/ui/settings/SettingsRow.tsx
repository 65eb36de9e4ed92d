import { LabelWithAction, type LabelWithActionProps } from "../components"
import type { StyleBlocks } from "../theme"

/** The common layout of the rows in settings. */
export const SettingsRow = ({ disabled = false, ...rest }: SettingsRowProps) => (
  <LabelWithAction
    {...rest}
    disabled={disabled}
    // 0 means no limit. Labels must not be truncated, even if a translation or a large text size
    // makes them long.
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
  | "hasOwnAction"
>

const blocks = {
  row: { paddingVertical: 10, paddingHorizontal: 16 },
  disabled: { opacity: 0.6 },
  content: { minHeight: 40 },
  start: { maxWidth: "100%" },
  end: { alignSelf: "center" },
  text: { fontSize: "$middleDownFontSize", hyphens: "auto" },
} satisfies StyleBlocks
