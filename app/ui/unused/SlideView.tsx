import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from "react"
import { View, type ViewProps } from "react-native"
import { runAnimation } from "@/platform/animations"

/**
 * Slides up into its position when `visible`, otherwise down and out. It is hidden until the first
 * call to `start()`. With `forceStart` it starts by itself after each change.
 */
export const SlideView = ({
  visible = true,
  value = 300,
  toValue = 0,
  forceStart = false,
  ref,
  style,
  ...rest
}: SlideViewProps) => {
  const view = useRef<View>(null)
  const place = useRef(forceStart && visible ? toValue : value)

  const start = () => {
    if (!view.current) return
    const target = visible ? toValue : value
    runAnimation(
      view.current,
      [
        { opacity: 1, translateY: place.current },
        { at: 0.999, opacity: 1, translateY: target },
        { opacity: visible ? 1 : 0, translateY: target },
      ],
      { duration: DURATION, easing: "spring" },
    )
    place.current = target
  }
  useImperativeHandle(ref, () => ({ start }))

  // biome-ignore lint/correctness/useExhaustiveDependencies: slide only when the positions change
  useLayoutEffect(() => {
    if (!forceStart) return
    place.current = visible ? value : toValue
    start()
  }, [forceStart, visible, value, toValue])

  return <View {...rest} ref={view} style={[style, { opacity: 0 }]} />
}

export type SlideViewProps = Omit<ViewProps, "ref"> & {
  visible?: boolean
  /** The vertical offset while hidden. */
  value?: number
  /** The vertical offset while visible. */
  toValue?: number
  forceStart?: boolean
  ref?: Ref<{ start: () => void }>
}

const DURATION = 450
