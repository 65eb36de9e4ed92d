/*
 * Wobbles the swinging trash can once, for 750 ms, at a fixed place; it has no timer, so its
 * parent must take it away.
 */
import { AnimatedView, type StyleBlocks, useStyles } from "@/ui"
import { wobble } from "./keyframes"
import { RemoveIcon } from "./RemoveIcon"

/** Shown for a moment after a recording was cancelled. */
export const VoiceCancelled = () => {
  const [styles] = useStyles([blocks])
  return (
    <AnimatedView animation={wobble} duration={750} style={styles.place}>
      <RemoveIcon />
    </AnimatedView>
  )
}

const blocks = {
  place: { position: "absolute", right: 42, bottom: 10 },
} satisfies StyleBlocks
