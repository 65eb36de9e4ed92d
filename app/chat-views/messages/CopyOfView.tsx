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
    const copy = original.cloneNode(true) as Element
    // The button that has just been pressed is still pale.
    for (const button of copy.querySelectorAll<HTMLElement>("[role=button]"))
      button.style.opacity = ""
    target.replaceChildren(copy)
  }, [view])
  return <View ref={frame} aria-hidden pointerEvents="none" />
}
