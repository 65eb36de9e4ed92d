import { Animatable, type StyleBlocks, useStyles } from "@/ui"
import { wobble } from "./keyframes"
import { RemoveIcon } from "./RemoveIcon"

/** Says for a moment that a recording was dropped. */
export const VoiceCancelled = () => {
  const [styles] = useStyles([blocks])
  return (
    <Animatable.View firstAnimation animation={wobble} duration={750} style={styles.place}>
      <RemoveIcon />
    </Animatable.View>
  )
}

const blocks = {
  place: { position: "absolute", right: 42, bottom: 10 },
} satisfies StyleBlocks
