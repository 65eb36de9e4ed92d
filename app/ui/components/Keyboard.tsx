/*
 * Wraps its children in two views: the outer one fills the parent and takes the caller's style,
 * and the inner one is padded at the bottom by the height that the keyboard covers.
 */
import { memo } from "react"
import { View } from "react-native"
import { useCoveredHeight } from "@/platform/keyboard"
import { type StyleBlocks, useStyles } from "../theme"
import { SafeAreaView, type SafeAreaViewProps } from "./SafeAreaView"

/** Fills its parent and keeps its content above the on-screen keyboard. */
export const Keyboard = memo(
  ({
    isSafeArea = true,
    withStatusBar,
    statusBarBackgroundColor,
    styleStatusBar,
    style,
    children,
    ...rest
  }: KeyboardProps) => {
    const [styles] = useStyles([blocks, { container: style }])
    const covered = useCoveredHeight()
    // The padding is on the inner view, so it doesn't replace a `paddingBottom` in the caller's
    // `style`.
    const content = <View style={[styles.content, { paddingBottom: covered }]}>{children}</View>
    // Changing `isSafeArea` replaces the root element, so the children are mounted again and lose
    // their state.
    return isSafeArea ? (
      <SafeAreaView
        {...rest}
        withStatusBar={withStatusBar}
        statusBarBackgroundColor={statusBarBackgroundColor}
        styleStatusBar={styleStatusBar}
        style={styles.container}
      >
        {content}
      </SafeAreaView>
    ) : (
      <View {...rest} style={styles.container}>
        {content}
      </View>
    )
  },
)

export type KeyboardProps = SafeAreaViewProps & { isSafeArea?: boolean }

const blocks = {
  container: { flex: 1 },
  content: { flex: 1 },
} satisfies StyleBlocks
