/*
 * Puts the content into a safe area that fills the available height and gives the status bar the
 * same colour as the area behind it. While loading, a loader takes the place of all of this.
 */
import { memo, useEffect } from "react"
import { View } from "react-native"
import { setStatusBarColor } from "@/foundation"
import { type StyleBlocks, useStyles } from "../theme"
import { Loader } from "./Loader"
import { SafeAreaView, type SafeAreaViewProps } from "./SafeAreaView"

/** The root component of every screen. */
export const Screen = memo(
  ({ loading = false, statusBarBackgroundColor, style, children, ...rest }: ScreenProps) => {
    const [styles, themeValue] = useStyles([blocks, { container: style }])
    // Stands before the early return, because hooks must run on every render. So the colour is
    // also set while the loader is visible.
    useEffect(
      () => setStatusBarColor(String(themeValue(statusBarBackgroundColor ?? "$headerColor"))),
      [statusBarBackgroundColor, themeValue],
    )
    // The children are unmounted here, so their state is lost if `loading` becomes true again.
    if (loading) return <Loader testID={rest.testID} />
    return (
      <SafeAreaView
        {...rest}
        statusBarBackgroundColor={statusBarBackgroundColor}
        style={styles.container}
      >
        <View style={styles.content}>{children}</View>
      </SafeAreaView>
    )
  },
)

export type ScreenProps = SafeAreaViewProps & {
  /** Shows a loader instead of the content. */
  loading?: boolean
}

const blocks = {
  container: { flex: 1 },
  content: { flex: 1 },
} satisfies StyleBlocks
