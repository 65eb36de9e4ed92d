import { type CSSProperties, type SyntheticEvent, useRef } from "react"
import styles from "./Slider.module.css"

export type SliderProps = {
  /** Between 0 and `maximum`. */
  value: number
  maximum: number
  onChange: (value: number) => void
  color: string
  /** The colour of the track after the knob. */
  restColor: string
  accessibilityLabel?: string
  /** The value as screen readers announce it. */
  valueText?: string
}

/** A horizontal slider that fills the available width. */
export const Slider = ({
  value,
  maximum,
  onChange,
  color,
  restColor,
  accessibilityLabel,
  valueText,
}: SliderProps) => {
  const valueBefore = useRef(value)
  // Rounded, because the knob only stops at whole steps.
  const played = `${maximum ? Math.min(100, (Math.round(value) / maximum) * 100) : 0}%`
  return (
    <input
      type="range"
      className={styles.slider}
      style={{ "--color": color, "--rest": restColor, "--played": played } as CSSProperties}
      min={0}
      max={maximum}
      step={1}
      value={value}
      aria-label={accessibilityLabel}
      aria-valuetext={valueText}
      onChange={({ currentTarget }) => onChange(Number(currentTarget.value))}
      {...ownTouch}
      onPointerDown={(event) => {
        event.stopPropagation()
        valueBefore.current = value
      }}
      onPointerCancel={() => {
        // The touch scrolls the list instead. Undo the jump of the knob to the finger.
        onChange(valueBefore.current)
      }}
    />
  )
}

const stop = (event: SyntheticEvent) => event.stopPropagation()

/** Keeps touches of the slider from pressing or swiping the elements around it. */
const ownTouch = { onClick: stop, onMouseDown: stop, onTouchStart: stop }
