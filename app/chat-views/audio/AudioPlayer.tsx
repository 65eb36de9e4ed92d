/*
 * Draws the controls of a voice message from its props and keeps no playback state of its own. The
 * position and duration arrive twice, as numbers for the slider and as text for the label. Presses
 * and slider moves go back to the parent through `onPlayPause` and `handleSeek`, and the result
 * shows once new props arrive. While the clip loads, a loader takes the place of the button.
 */
import { View } from "react-native"
import { common, controls, INITIAL_FORMATTED_DURATION_VALUE } from "@/foundation"
import { Slider } from "@/platform/inputs"
import { Icon, Loader, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import type { AudioPlayerViewProps } from "./AudioPlayerContainer"

/** A voice message with a play button, a slider and the time. */
export const AudioPlayer = ({
  loading,
  isError,
  duration = 1,
  isPaused,
  sliderValue,
  currentTime = INITIAL_FORMATTED_DURATION_VALUE,
  formattedDuration = INITIAL_FORMATTED_DURATION_VALUE,
  handleSeek,
  onPlayPause,
  containerStyle,
}: AudioPlayerViewProps) => {
  const [styles, themeValue] = useStyles([blocks, { containerStyle }])
  // A failed clip shows the play icon, whatever `isPaused` says.
  const isShownPaused = isPaused || isError
  // The slider also gets this text as its value, so the visible copy is hidden from screen readers
  // unless it shows an error.
  const time = `${currentTime}/${formattedDuration}`
  return (
    <View style={[styles.row, styles.containerStyle]}>
      <View style={styles.start}>
        {loading ? (
          <Loader size="small" />
        ) : (
          <TouchableOpacity
            onPress={onPlayPause}
            accessibilityLabel={controls.play()}
            aria-pressed={!isShownPaused}
            style={styles.button}
          >
            <Icon name={isShownPaused ? "play-filled" : "pause-filled"} color="#fff" noScale />
          </TouchableOpacity>
        )}
      </View>
      <View style={styles.track}>
        <Slider
          value={sliderValue}
          maximum={duration}
          onChange={(seconds) => handleSeek(seconds)}
          color={String(themeValue("$primaryColor"))}
          restColor={String(themeValue("$neutralLighterColor"))}
          accessibilityLabel={common.voiceMessage()}
          valueText={time}
        />
        <Text aria-hidden={!isError} style={styles.time}>
          {isError ? common.error() : time}
        </Text>
      </View>
    </View>
  )
}

/**
 * `start` has the size of the button, so the track doesn't move when the loader gives way to it.
 * `minWidth: 0` lets the track shrink below the width of its content in a narrow row.
 */
const blocks = {
  row: { flexDirection: "row", alignItems: "center", width: "100%", gap: 10 },
  start: { width: 38, height: 38, alignItems: "center", justifyContent: "center" },
  button: {
    width: 38,
    height: 38,
    borderRadius: 19,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: "$primaryColor",
  },
  track: { flex: 1, minWidth: 0 },
  // Moves the time closer to the slider, whose touch area is higher than its track.
  time: { marginTop: -10, textAlign: "right", color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
