/*
 * Draws a round button whose icon and label name what a press will do: play while `paused` is
 * true, pause otherwise. It keeps no state, so it changes only when the parent passes a new
 * `paused`.
 */
import { memo } from "react"
import { controls } from "@/foundation"
import { Icon, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"

/** A button that plays and pauses a video. */
export const PlaybackButton = memo(({ paused, onToggle }: PlaybackButtonProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      onPress={onToggle}
      accessibilityLabel={paused ? controls.play() : controls.pause()}
      style={styles.button}
    >
      <Icon name={paused ? "play-filled" : "pause-filled"} size={25} noScale color="#fff" />
    </TouchableOpacity>
  )
})

export type PlaybackButtonProps = { paused: boolean; onToggle: () => void }

/**
 * The radius is half of the 60 by 60 size, which makes the square a circle.
 */
const blocks = {
  button: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: "rgba(0, 0, 0, 0.5)",
  },
} satisfies StyleBlocks
