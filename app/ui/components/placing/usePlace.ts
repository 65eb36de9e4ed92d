import { useLayoutEffect, useRef, useState } from "react"
import { useWindowDimensions, type View } from "react-native"
import { useForceUpdate } from "../../hooks"
import { keepOnScreen, type Point, type Size } from "./keepOnScreen"

/**
 * Positions the view `popup` inside the view `screen`, before the first paint and again when its
 * size or the window changes. `wanted` is the result of `choose`; `place` is moved to stay on the
 * screen.
 */
export const usePlace = <Wanted extends Point>(
  /** All positions are window coordinates. */
  choose: (popup: Size, screen: Point & Size) => Wanted,
  margin: Point,
) => {
  const screen = useRef<View>(null)
  const popup = useRef<View>(null)
  const [chosen, setChosen] = useState<{ place: Point; wanted: Wanted }>()
  const measureAgain = useForceUpdate()
  useWindowDimensions()

  useLayoutEffect(() => {
    if (!screen.current || !popup.current) return
    const area = screen.current.getBoundingClientRect()
    const { width, height } = popup.current.getBoundingClientRect()
    const inWindow = choose({ width, height }, area)
    const wanted = {
      ...inWindow,
      left: inWindow.left - area.left,
      top: inWindow.top - area.top,
    }
    const place = keepOnScreen(wanted, { width, height }, area, margin)
    const isSame = chosen && place.left === chosen.place.left && place.top === chosen.place.top
    if (!isSame) setChosen({ place, wanted })
  })

  return { screen, popup, measureAgain, ...chosen }
}
