import type { ReactNode } from "react"
import { ignoreHastyPresses } from "../inputs"
import styles from "./APButton.module.css"

export type APButtonProps = {
  buttonStyle: "black" | "white" | "white-outline"
  buttonType: "buy" | "inStore"
  cornerRadius: number
  width: number | string
  height: number
  disabled?: boolean
  onPress?: () => void
  /** Shown in browsers that don't draw the button themselves. */
  children?: ReactNode
}

/** The button for Apple's wallet. Apple's browsers draw it, in the user's language. */
export const APButton = ({
  buttonStyle,
  buttonType,
  cornerRadius,
  width,
  height,
  disabled,
  onPress,
  children,
}: APButtonProps) => (
  <button
    ref={guard}
    type="button"
    aria-label="Apple Pay"
    className={styles.button}
    data-look={buttonStyle}
    data-type={buttonType}
    disabled={disabled}
    onClick={onPress}
    style={{ width, height, borderRadius: cornerRadius }}
  >
    {children}
  </button>
)

const guard = (button: HTMLButtonElement | null) =>
  button ? ignoreHastyPresses(button) : undefined
