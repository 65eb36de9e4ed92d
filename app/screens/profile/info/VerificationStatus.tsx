import { View } from "react-native"
import type { User } from "@/data/protocol"
import { common, getVerificationStatus } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"

/** Tells whether a doctor is verified. Nothing for other users. */
export const VerificationStatus = ({ user }: { user: User }) => {
  const [styles] = useStyles([blocks])
  const isVerified = getVerificationStatus(user)
  if (typeof isVerified !== "boolean") return null
  return (
    <View style={styles.line}>
      <Icon
        name={isVerified ? "official" : "unverified"}
        size={20}
        color={isVerified ? "$primaryColor" : "$neutralLighterColor"}
      />
      <Text style={styles.text}>
        {isVerified ? common.verifiedAccount() : common.unverifiedAccount()}
      </Text>
    </View>
  )
}

const blocks = {
  line: {
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  text: { flexShrink: 1, color: "$secondaryColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
