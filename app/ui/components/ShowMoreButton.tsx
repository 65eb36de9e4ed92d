import { common } from "@/foundation"
import type { StyleBlocks, StyleOverride } from "../theme"
import { Button, type ButtonProps } from "./Button"

/** Shows the rest of a list, or hides it again. */
export const ShowMoreButton = ({ onPress, inverted = false, buttonStyle }: ShowMoreButtonProps) => (
  <Button
    rounded
    color="comment"
    title={inverted ? common.showLess() : common.showMore()}
    onPress={onPress}
    buttonStyle={buttonStyle}
    titleStyle={blocks.title}
  />
)

export type ShowMoreButtonProps = Pick<ButtonProps, "onPress"> & {
  /** The whole list is visible, so the button says "Show less". */
  inverted?: boolean
  buttonStyle?: StyleOverride
}

const blocks = {
  title: {
    color: "$primaryColor",
    fontSize: "$smallUpFontSize",
    fontWeight: "600",
    letterSpacing: 0.3,
    textTransform: "uppercase",
  },
} satisfies StyleBlocks
