import { memo, useEffect } from "react"
import { getThemeValue, setStatusBarColor } from "@/foundation"
import { type StyleBlocks, useStyles } from "../theme"
import { Keyboard, type KeyboardProps } from "./Keyboard"
import { Loader } from "./Loader"

/** The root component of every screen. */
export const Screen = memo(
  ({ loading = false, statusBarBackgroundColor, style, children, ...rest }: ScreenProps) => {
    const [styles] = useStyles([blocks, { container: style }])
    useEffect(
      () => setStatusBarColor(String(getThemeValue(statusBarBackgroundColor ?? "$headerColor"))),
      [statusBarBackgroundColor],
    )
    if (loading) return <Loader testID={rest.testID} accessibilityLabel={rest.accessibilityLabel} />
    return (
      <Keyboard
        {...rest}
        statusBarBackgroundColor={statusBarBackgroundColor}
        style={styles.container}
      >
        {children}
      </Keyboard>
    )
  },
)

export type ScreenProps = KeyboardProps & {
  /** Shows a loader instead of the content. */
  loading?: boolean
}

const blocks = {
  // Without a background, the previous screen would be visible during the transition.
  container: { flex: 1, backgroundColor: "#fff" },
} satisfies StyleBlocks
