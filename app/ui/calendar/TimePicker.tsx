import { useState } from "react"
import { View } from "react-native"
import { twoDigits } from "@/foundation"
import { Overlay, StickedButtons } from "../components"
import { type StyleBlocks, useStyles } from "../theme"
import { texts } from "./texts"
import { ROW_HEIGHT, WheelColumn } from "./WheelColumn"

/** A dialog with a 24-hour clock. Times are minutes after midnight. */
export const TimePicker = ({ visible, onToggle, accessibilityLabel, ...rest }: TimePickerProps) => (
  <Overlay
    centered
    isVisible={visible}
    onClose={() => onToggle(false)}
    accessibilityLabel={accessibilityLabel}
  >
    <Wheel {...rest} onCancel={() => onToggle(false)} />
  </Overlay>
)

export type TimePickerProps = WheelProps & {
  visible: boolean
  /** Called with `false` when the user closes the dialog without applying a time. */
  onToggle: (isVisible: boolean) => void
  accessibilityLabel?: string
}

/** Mounted anew for each opening, so that it starts at the current time. */
const Wheel = ({
  value,
  firstHour = 0,
  onApply,
  onCancel,
}: WheelProps & { onCancel: () => void }) => {
  const [styles] = useStyles([blocks])
  const [hour, setHour] = useState(Math.floor(value / 60))
  const [minute, setMinute] = useState(value % 60)
  return (
    <View style={styles.panel}>
      <View style={styles.wheel} testID="dateTimePicker">
        <View style={styles.band} />
        <WheelColumn
          accessibilityLabel={texts.hours()}
          first={firstHour}
          count={24}
          value={hour}
          nameOf={(shown) => twoDigits(shown % 24)}
          onChange={setHour}
        />
        <WheelColumn
          accessibilityLabel={texts.minutes()}
          count={60}
          value={minute}
          nameOf={twoDigits}
          onChange={setMinute}
        />
      </View>
      <StickedButtons
        buttons={[
          { title: texts.cancelButton(), action: onCancel, style: "cancel" },
          { title: texts.applyButton(), action: () => onApply(hour * 60 + minute) },
        ]}
      />
    </View>
  )
}

type WheelProps = {
  value: number
  /**
   * The hour at which the wheel begins. The hours after midnight follow at its end, as 24, 25 and so
   * on, because they belong to the next day.
   */
  firstHour?: number
  onApply: (value: number) => void
}

const blocks = {
  panel: {
    width: 300,
    maxWidth: "100%",
    borderRadius: 8,
    backgroundColor: "#fff",
    overflow: "hidden",
  },
  wheel: { flexDirection: "row", justifyContent: "center", gap: 16, padding: 16 },
  // Behind the middle row, which has two rows and the padding above it.
  band: {
    position: "absolute",
    top: 16 + 2 * ROW_HEIGHT,
    right: 16,
    left: 16,
    height: ROW_HEIGHT,
    borderRadius: 8,
    backgroundColor: "$neutralLightestColor",
  },
} satisfies StyleBlocks
