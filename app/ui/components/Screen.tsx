import { memo, useEffect } from "react"
import { getThemeValue, setStatusBarColor } from "@/foundation"
import { type StyleBlocks, useStyles } from "../theme"
import { Keyboard, type KeyboardProps } from "./Keyboard"
import { Loader } from "./Loader"

/** The frame of every screen. */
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
  /** Shows that its content is on the way, and nothing else. */
  loading?: boolean
}

const blocks = {
  // A ground of its own, or the screen below would be seen while this one moves over it.
  container: { flex: 1, backgroundColor: "#fff" },
} satisfies StyleBlocks
