import { View } from "react-native"
import { common } from "@/foundation"
import { Picture } from "@/platform/drawing"

/** The logo of the client. It appears at once, because the page has shown it during the start. */
export const Logo = ({ size }: { size: number }) => (
  <View style={{ alignSelf: "center" }}>
    <Picture
      isAwaited
      address="/icon.svg"
      testID="pelno_logo"
      accessibilityLabel={common.appName()}
      style={{ width: size, height: size, borderRadius: size * 0.23 }}
    />
  </View>
)
