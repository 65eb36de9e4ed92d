import { useCallback, useLayoutEffect, useRef, useState } from "react"
import { useWindowDimensions, type View } from "react-native"
import { useLatest } from "../../hooks"
import type { Point, Size } from "../placing/keepOnScreen"

export type AnchorProps = {
  isOpen?: boolean
  /** Called after the popup has closed. */
  onClose?: () => void
  /** The name of the popup for screen readers. */
  accessibilityLabel?: string
}

/**
 * Measures the view `anchorView` in window coordinates. The popup is shown while `anchor` is
 * defined.
 */
export const useAnchor = ({ isOpen = false, onClose }: AnchorProps) => {
  const anchorView = useRef<View>(null)
  const [anchor, setAnchor] = useState<Point & Size>()
  const [isClosing, setIsClosing] = useState(false)
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isShown = useRef(false)
  const latestOnClose = useLatest(onClose)

  const close = useCallback(() => {
    if (!isShown.current) return
    isShown.current = false
    setIsClosing(true)
    closing.current = setTimeout(() => {
      setAnchor(undefined)
      latestOnClose.current?.()
    }, CLOSING)
  }, [latestOnClose])

  useLayoutEffect(() => {
    if (!isOpen) return
    clearTimeout(closing.current)
    isShown.current = true
    setIsClosing(false)
    return close
  }, [isOpen, close])

  const window = useWindowDimensions()
  // biome-ignore lint/correctness/useExhaustiveDependencies: measure again after a change of the window
  useLayoutEffect(() => {
    if (!isShown.current || !anchorView.current) return
    const { left, top, width, height } = anchorView.current.getBoundingClientRect()
    setAnchor({ left, top, width, height })
  }, [isOpen, window.width, window.height])

  return { anchorView, anchor, isClosing, close }
}

/** Time in ms between the start of the exit animation and `onClose`. */
const CLOSING = 50
