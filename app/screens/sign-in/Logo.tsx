import { common } from "@/foundation"
import { Image } from "@/ui"

/** The logo of the client. */
export const Logo = ({ size }: { size: number }) => (
  <Image
    source="/icon.svg"
    showPlaceholder={false}
    testID="pelno_logo"
    accessibilityLabel={common.appName()}
    containerStyle={{ alignSelf: "center" }}
    style={{ width: size, height: size, borderRadius: size * 0.23 }}
  />
)
