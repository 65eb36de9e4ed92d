/*
 * Draws one row with a play or pause button, a slider and the time. It keeps no state of its own:
 * the values arrive as props, and presses and seeks go back through `onPlayPause` and
 * `handleSeek`. While loading, a spinner takes the place of the icon, but the button stays
 * pressable. An error shows the play icon and replaces the time with the error text.
 */
import { View } from "react-native"
import type { AudioPlayerViewProps } from "@/chat-views"
import { common, controls, INITIAL_FORMATTED_DURATION_VALUE, SCALE } from "@/foundation"
import { Slider } from "@/platform/inputs"
import { Icon, Loader, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"

/** The audio player for the preview of a recording, in a single row. */
export const CompactAudioPlayer = ({
  loading,
  isError,
  duration = 1,
  isPaused,
  sliderValue,
  formattedDuration = INITIAL_FORMATTED_DURATION_VALUE,
  handleSeek,
  onPlayPause,
}: AudioPlayerViewProps) => {
  const [styles, themeValue] = useStyles([blocks])
  // An error counts as paused even if `isPaused` is still false, so that the pause icon never
  // stands next to the error text.
  const isShownPaused = isPaused || isError
  // The slider also gets this pale colour as its main one while `sliderValue` is 0, so the primary
  // colour first appears once playback has moved on.
  const rest = String(themeValue("$neutralLighterColor"))
  return (
    <View style={styles.row}>
      <TouchableOpacity
        accessibilityLabel={controls.play()}
        aria-pressed={!isShownPaused}
        onPress={onPlayPause}
        hitSlop={10}
        style={styles.button}
      >
        {loading ? (
          <Loader size="small" />
        ) : (
          <Icon
            name={isShownPaused ? "play-filled" : "pause-filled"}
            size={12}
            color="$primaryColor"
          />
        )}
      </TouchableOpacity>
      <View style={styles.track}>
        <Slider
          value={sliderValue}
          maximum={duration}
          onChange={(seconds) => handleSeek(seconds)}
          color={sliderValue > 0 ? String(themeValue("$primaryColor")) : rest}
          restColor={rest}
          accessibilityLabel={common.voiceMessage()}
        />
      </View>
      <Text style={styles.time}>{isError ? common.error() : formattedDuration}</Text>
    </View>
  )
}

const blocks = {
  row: { flexDirection: "row", alignItems: "center", gap: 10 },
  button: {
    width: 24 * SCALE,
    height: 24 * SCALE,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1,
    borderColor: "$neutralLighterColor",
    borderRadius: 12 * SCALE,
  },
  track: { flex: 1, minWidth: 0 },
  time: { color: "$neutralColor", fontSize: "$tinyFontSize", fontVariant: ["tabular-nums"] },
} satisfies StyleBlocks
