/*
 * Wraps the platform's activity indicator in a centring box. Props from the caller replace the
 * default label and colour, but `size` is written last, because the box depends on the same value.
 */
import { ActivityIndicator, type ActivityIndicatorProps, View } from "react-native"
import { common } from "@/foundation"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** A spinner. It fills the available space, unless `size` is "small". */
export const Loader = ({ size = "large", containerStyles, ...rest }: LoaderProps) => {
  // `containerStyles` becomes a block of its own, applied after the others so that it can override
  // them.
  const [styles, themeValue] = useStyles([blocks, { containerStyles }])
  return (
    <View style={[styles.box, size !== "small" && styles.filling, styles.containerStyles]}>
      <ActivityIndicator
        accessibilityLabel={common.loading()}
        color={themeValue("$neutralColor")}
        {...rest}
        size={size}
      />
    </View>
  )
}

export type LoaderProps = ActivityIndicatorProps & { containerStyles?: StyleOverride }

const blocks = {
  box: { alignItems: "center", justifyContent: "center" },
  filling: { flex: 1 },
} satisfies StyleBlocks
