/*
 * Draws a white icon on a round background: the pause icon if `isPlay` is set, otherwise the play
 * icon.
 */
import { View } from "react-native"
import { Icon } from "../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** The play or pause icon of a voice message. The parent handles presses. */
export const VoiceButton = ({ isPlay = false, style }: VoiceButtonProps) => {
  const [styles] = useStyles([blocks, { style }])
  return (
    <View style={styles.style}>
      <Icon name={isPlay ? "pause-filled" : "play-filled"} color="#fff" noScale />
    </View>
  )
}

type VoiceButtonProps = { isPlay?: boolean; style?: StyleOverride }

/**
 * The radius is half of 38, which makes a circle; an override of the size needs a matching radius.
 */
const blocks = {
  style: {
    width: 38,
    height: 38,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 19,
    backgroundColor: "$neutralLighterColor",
  },
} satisfies StyleBlocks
