import { useCallback, useLayoutEffect, useRef, useState } from "react"
import { useWindowDimensions, type View } from "react-native"
import type { Point, Size } from "../Overlay/keepOnScreen"

export type AnchorProps = {
  isOpen?: boolean
  /** Called once it has closed. */
  onClose?: () => void
}

/**
 * What a popup belongs to, and whether the popup shows: it does while `anchor` is known, which is
 * where the view `anchorView` lies in the window.
 */
export const useAnchor = ({ isOpen = false, onClose }: AnchorProps) => {
  const anchorView = useRef<View>(null)
  const [anchor, setAnchor] = useState<Point & Size>()
  const [isClosing, setIsClosing] = useState(false)
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isShown = useRef(false)
  const latestOnClose = useRef(onClose)
  latestOnClose.current = onClose

  const close = useCallback(() => {
    if (!isShown.current) return
    isShown.current = false
    setIsClosing(true)
    closing.current = setTimeout(() => {
      setAnchor(undefined)
      latestOnClose.current?.()
    }, CLOSING)
  }, [])

  useLayoutEffect(() => {
    if (!isOpen) return
    clearTimeout(closing.current)
    isShown.current = true
    setIsClosing(false)
    return close
  }, [isOpen, close])

  const window = useWindowDimensions()
  // biome-ignore lint/correctness/useExhaustiveDependencies: it lies elsewhere once they change
  useLayoutEffect(() => {
    if (!isShown.current || !anchorView.current) return
    const { left, top, width, height } = anchorView.current.getBoundingClientRect()
    setAnchor({ left, top, width, height })
  }, [isOpen, window.width, window.height])

  return { anchorView, anchor, isClosing, close }
}

/** Milliseconds in which a popup begins to leave before it counts as closed. */
const CLOSING = 50
