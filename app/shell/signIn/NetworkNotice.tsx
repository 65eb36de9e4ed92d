import { type StyleBlocks, useStyles, WaitingForNetwork } from "@/ui"

/** Stands at the top of a step of signing in while it can't go on. */
export const NetworkNotice = () => {
  const [styles] = useStyles([blocks])
  return <WaitingForNetwork style={styles.notice} />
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
