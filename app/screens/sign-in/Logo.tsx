import { View } from "react-native"
import { common } from "@/foundation"
import { Picture } from "@/platform/drawing"
// Inline, because browsers would ask the server for a changed file first.
import icon from "/icon.svg?inline"

/** The logo of the client. It appears at once, because the page has shown it during the start. */
export const Logo = ({ size }: { size: number }) => (
  <View style={{ alignSelf: "center" }}>
    <Picture
      isAwaited
      address={icon}
      testID="pelno_logo"
      accessibilityLabel={common.appName()}
      style={{ width: size, height: size, borderRadius: size * 0.23 }}
    />
  </View>
)
