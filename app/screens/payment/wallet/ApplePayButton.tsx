/*
 * Wraps the platform's Apple Pay button with default looks and draws the logo inside it.
 */
import { APButton, type APButtonProps } from "@/platform/payments"
import { Icon } from "@/ui"

/**
 * The logo must contrast with the button: it is white on the black style and black on the others.
 */
export const ApplePayButton = ({
  buttonStyle = "black",
  type,
  cornerRadius = 4,
  height = 44,
  ...rest
}: ApplePayButtonProps) => (
  <APButton
    {...rest}
    buttonStyle={buttonStyle}
    buttonType={type}
    cornerRadius={cornerRadius}
    height={height}
  >
    <Icon name="apple-pay" size={52} color={buttonStyle === "black" ? "#fff" : "#000"} />
  </APButton>
)

/**
 * The looks are optional because the component has defaults for them.
 */
type ApplePayButtonProps = Pick<APButtonProps, "width" | "disabled" | "onPress"> &
  Partial<Pick<APButtonProps, "buttonStyle" | "cornerRadius" | "height">> & {
    type: APButtonProps["buttonType"]
  }
