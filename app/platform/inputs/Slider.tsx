import { type CSSProperties, type SyntheticEvent, useRef } from "react"
import styles from "./Slider.module.css"

export type SliderProps = {
  /** Between 0 and `maximum`. */
  value: number
  maximum: number
  onChange: (value: number) => void
  /** The user holds it, or lets it go. */
  onHold?: (isHeld: boolean) => void
  color: string
  /** Of the part that lies ahead. */
  restColor: string
  accessibilityLabel?: string
  /** The value as people read it. */
  valueText?: string
  disabled?: boolean
}

/** A line with a knob to draw along it. As wide as there is room. */
export const Slider = ({
  value,
  maximum,
  onChange,
  onHold,
  color,
  restColor,
  accessibilityLabel,
  valueText,
  disabled,
}: SliderProps) => {
  const valueBefore = useRef(value)
  // The knob stands at whole steps only.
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
      disabled={disabled}
      aria-label={accessibilityLabel}
      aria-valuetext={valueText}
      onChange={({ currentTarget }) => onChange(Number(currentTarget.value))}
      {...ownTouch}
      onPointerDown={(event) => {
        event.stopPropagation()
        valueBefore.current = value
        onHold?.(true)
      }}
      onPointerUp={() => onHold?.(false)}
      onPointerCancel={() => {
        // The finger scrolls the list, but the knob has jumped to it already.
        onChange(valueBefore.current)
        onHold?.(false)
      }}
    />
  )
}

const stop = (event: SyntheticEvent) => event.stopPropagation()

/** What lies around it is neither pressed nor swiped. */
const ownTouch = { onClick: stop, onMouseDown: stop, onTouchStart: stop }
