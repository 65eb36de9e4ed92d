import type { Obstacle } from "@/data/services"
import { errors } from "@/foundation"
import { type StyleBlocks, Text, useStyles, WaitingForNetwork } from "@/ui"
import { texts } from "./texts"

/**
 * Shown above the sign-in screens while something prevents the sign-in. "failure": the last request has
 * failed and isn't repeated.
 */
export const ObstacleNotice = ({ obstacle }: { obstacle: Obstacle | "failure" }) => {
  const [styles] = useStyles([blocks])
  if (obstacle === "network") return <WaitingForNetwork style={styles.notice} />
  return (
    <Text role="status" style={styles.notice}>
      {TEXTS[obstacle]()}
    </Text>
  )
}

const TEXTS = {
  storage: texts.storage,
  foreignNetwork: texts.foreignNetwork,
  failure: errors.somethingWentWrong,
}

const blocks = {
  notice: {
    paddingVertical: 6,
    paddingHorizontal: 16,
    backgroundColor: "$neutralLightestColor",
    color: "$secondaryColor",
    textAlign: "center",
  },
} satisfies StyleBlocks
