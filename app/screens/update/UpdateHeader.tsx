import { SCALE } from "@/foundation"
import { Header, type StyleBlocks, Text, useStyles } from "@/ui"

export const UpdateHeader = ({ title, showBack = true }: UpdateHeaderProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Header
      backType={showBack ? "ARROW" : undefined}
      placement="center"
      centerComponent={
        <Text numberOfLines={2} role="heading" style={styles.title}>
          {title}
        </Text>
      }
    />
  )
}

type UpdateHeaderProps = { title: string; showBack?: boolean }

const blocks = {
  title: {
    color: "$toolbarColor",
    // Large letters grow only as long as a long word fits between the sides of the bar.
    fontSize: `min(${18 * SCALE}px, 6vw)`,
    fontWeight: "bold",
    textAlign: "center",
  },
} satisfies StyleBlocks
