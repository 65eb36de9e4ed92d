import { View, type ViewProps } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** Keeps its content clear of the notch, the status bar and the home indicator. */
export const SafeAreaView = ({
  withStatusBar = true,
  statusBarBackgroundColor = "$headerColor",
  styleStatusBar,
  style,
  children,
  ...rest
}: SafeAreaViewProps) => {
  const [styles] = useStyles([
    blocks,
    {
      container: style,
      statusBar: [{ backgroundColor: statusBarBackgroundColor }, styleStatusBar],
    },
  ])
  return (
    <View {...rest} style={styles.container}>
      {withStatusBar && <View style={styles.statusBar} />}
      {children}
    </View>
  )
}

export type SafeAreaViewProps = Omit<ViewProps, "style"> & {
  /** Fills the area behind the status bar with a colour. */
  withStatusBar?: boolean
  statusBarBackgroundColor?: string
  styleStatusBar?: StyleOverride
  style?: StyleOverride
}

// The browser updates `env()` values when the device is rotated.
const blocks = {
  container: {
    paddingTop: "env(safe-area-inset-top)",
    paddingRight: "env(safe-area-inset-right)",
    paddingBottom: "var(--bottom-inset)",
    paddingLeft: "env(safe-area-inset-left)",
  },
  statusBar: {
    position: "absolute",
    top: 0,
    right: 0,
    left: 0,
    height: "env(safe-area-inset-top)",
  },
} satisfies StyleBlocks
