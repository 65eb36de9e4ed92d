import { type RefObject, useLayoutEffect, useRef } from "react"
import { View } from "react-native"

/**
 * A static copy of a view as it looks now. The view itself keeps its state, such as a playing voice
 * message. Screen readers skip the copy.
 */
export const CopyOfView = ({ view }: { view: RefObject<View | null> }) => {
  const frame = useRef<View>(null)
  useLayoutEffect(() => {
    const [original, target] = [view.current, frame.current] as unknown as [Element, Element]
    target.replaceChildren(original.cloneNode(true))
  }, [view])
  return <View ref={frame} aria-hidden pointerEvents="none" />
}
