import type { Obstacle } from "@/data/services"
import { type StyleBlocks, Text, useStyles, WaitingForNetwork } from "@/ui"
import { texts } from "./texts"

/** Shown above the sign-in screens while something prevents the sign-in. */
export const ObstacleNotice = ({ obstacle }: { obstacle: Obstacle }) => {
  const [styles] = useStyles([blocks])
  if (obstacle === "network") return <WaitingForNetwork style={styles.notice} />
  return (
    <Text role="status" style={styles.notice}>
      {obstacle === "storage" ? texts.storage() : texts.foreignNetwork()}
    </Text>
  )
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
