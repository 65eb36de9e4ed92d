import { type RefObject, useLayoutEffect, useRef } from "react"
import { View } from "react-native"

/**
 * Looks as the view does at this moment, and does nothing: what plays or is unfolded in the view
 * itself stays so, and nothing is read twice.
 */
export const CopyOfView = ({ view }: { view: RefObject<View | null> }) => {
  const frame = useRef<View>(null)
  useLayoutEffect(() => {
    const [original, target] = [view.current, frame.current] as unknown as [Element, Element]
    target.replaceChildren(original.cloneNode(true))
  }, [view])
  return <View ref={frame} aria-hidden pointerEvents="none" />
}
