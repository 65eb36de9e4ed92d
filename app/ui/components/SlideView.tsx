import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from "react"
import { View, type ViewProps } from "react-native"
import { runAnimation } from "@/platform/animations"

/**
 * Glides up into its place when `visible`, else down out of it. It is not seen before the first
 * `start()`, which `forceStart` makes unasked whenever something changes.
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

  // biome-ignore lint/correctness/useExhaustiveDependencies: it slides when its places change
  useLayoutEffect(() => {
    if (!forceStart) return
    place.current = visible ? value : toValue
    start()
  }, [forceStart, visible, value, toValue])

  return <View {...rest} ref={view} style={[style, { opacity: 0 }]} />
}

export type SlideViewProps = Omit<ViewProps, "ref"> & {
  visible?: boolean
  /** How far below its place it is while hidden. */
  value?: number
  /** How far below its place it rests. */
  toValue?: number
  forceStart?: boolean
  ref?: Ref<{ start: () => void }>
}

const DURATION = 450
