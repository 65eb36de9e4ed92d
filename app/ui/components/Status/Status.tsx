import { View } from "react-native"
import { common } from "@/foundation"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"

/** A dot that says whether somebody is there. */
export const Status = ({ status, size = 8, containerStyle }: StatusProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  if (!status) return null
  const isOffline = status === "offline"
  const diameter = size + BORDER
  return (
    <View
      role="img"
      accessibilityLabel={isOffline ? status : common.online()}
      style={[
        styles.dot,
        isOffline ? styles.offline : styles.online,
        { width: diameter, height: diameter, borderRadius: diameter / 2 },
        styles.containerStyle,
      ]}
    />
  )
}

export type StatusProps = {
  /** "offline", or anything else for somebody who is there. Without it nothing is drawn. */
  status?: string
  size?: number
  containerStyle?: StyleOverride
}

const BORDER = 1.5

const blocks = {
  dot: { borderWidth: BORDER },
  online: { borderColor: "#fff", backgroundColor: "$primaryColor" },
  offline: { borderColor: "$neutralColor", backgroundColor: "#fff" },
} satisfies StyleBlocks
