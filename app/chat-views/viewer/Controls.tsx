/*
 * Draws the playback bar of a video from the values it is given. It keeps no state of its own: the
 * icon and the slider only call back, and the bar changes once its owner passes new props.
 */
import { View } from "react-native"
import { common, controls, formatDuration, INITIAL_FORMATTED_DURATION_VALUE } from "@/foundation"
import { Slider } from "@/platform/inputs"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"

/** The time, the sound button and the slider of a video. */
export const Controls = ({ duration, currentTime, muted, onToggleMute, onSeek }: ControlsProps) => {
  const [styles] = useStyles([blocks])
  // A time that can't be formatted is replaced by the initial text. The joined string, with the
  // position before the duration, is also the slider's value text.
  const time = [currentTime, duration]
    .map((seconds) => formatDuration(seconds) ?? INITIAL_FORMATTED_DURATION_VALUE)
    .join("/")
  return (
    <View style={styles.bar}>
      <View style={styles.row}>
        <Text style={styles.time}>{time}</Text>
        <Icon
          name={muted ? "volume-off-filled" : "volume-on-filled"}
          size={18}
          color="#fff"
          onPress={onToggleMute}
          accessibilityLabel={muted ? controls.soundOn() : controls.soundOff()}
        />
      </View>
      <View style={styles.track}>
        <Slider
          value={currentTime}
          maximum={duration}
          onChange={onSeek}
          color="#fff"
          restColor="rgba(255, 255, 255, 0.4)"
          accessibilityLabel={common.videoMessage()}
          valueText={time}
        />
      </View>
    </View>
  )
}

export type ControlsProps = {
  /** In seconds, like `currentTime`. */
  duration: number
  currentTime: number
  /**
   * The icon shows this state, while its label names the action: `soundOn` if muted.
   */
  muted: boolean
  onToggleMute: () => void
  /**
   * Receives the new value of the slider, whose maximum is `duration`.
   */
  onSeek: (seconds: number) => void
}

/**
 * The white text and icon need the dark, half-transparent bar to stay readable over a bright
 * picture.
 */
const blocks = {
  bar: {
    paddingTop: 12,
    paddingHorizontal: 20,
    paddingBottom: "var(--bottom-inset)",
    backgroundColor: "rgba(0, 0, 0, 0.5)",
  },
  row: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
  track: { marginBottom: 33 },
  time: { color: "#fff", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
