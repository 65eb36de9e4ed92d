import { useCallback, useEffect, useLayoutEffect, useRef, useState } from "react"
import type { View } from "react-native"
import { useWindowDimensions } from "react-native"
import { runAnimation } from "@/platform/animations"
import { followDrag } from "@/platform/gestures"
import { useFocusEffect } from "@/platform/navigation"
import { useSafeArea } from "@/platform/safeArea"
import { useLatest } from "@/ui/hooks"
import { type Drag, getDraggedHeight, opensAfter } from "./drag"

/**
 * A panel that is as high as its content, and can be dragged up to cover the whole screen.
 * Meanwhile, the box around it keeps its height (`boxHeight`), so that the message list doesn't
 * move.
 */
export const useExpand = ({ disabled = false }: { disabled?: boolean }) => {
  const panel = useRef<View>(null)
  /** The part of the panel that can be dragged. */
  const handle = useRef<View>(null)
  const [isActive, setIsActive] = useState(false)
  const [isLocked, setLockPanelDrag] = useState(false)
  const [boxHeight, setBoxHeight] = useState<number>()
  const [drag, setDrag] = useState<Drag>()
  const { top, bottom } = useSafeArea()
  const maxPanelHeight = useWindowDimensions().height - top - bottom
  const latest = useLatest({ isActive, maxPanelHeight, drag })

  /** The height from which the next animation starts. Absent if the change isn't animated. */
  const animatesFrom = useRef<number>(undefined)
  const endAnimation = useRef<() => void>(undefined)
  const setActive = useCallback(
    (expand: boolean) => {
      const { isActive, drag } = latest.current
      if (expand === isActive && !drag) return
      animatesFrom.current = heightOf(panel.current)
      setBoxHeight((height) => height ?? animatesFrom.current)
      setDrag(undefined)
      setIsActive(expand)
    },
    [latest],
  )
  // biome-ignore lint/correctness/useExhaustiveDependencies: `setActive` changes at least one of them
  useLayoutEffect(() => {
    const from = animatesFrom.current
    if (from === undefined || !panel.current) return
    animatesFrom.current = undefined
    const to = heightOf(panel.current)
    if (!isActive) setBoxHeight(to)
    endAnimation.current = runAnimation(panel.current, [{ height: from }, { height: to }], {
      duration: 250,
      onEnd: () => {
        endAnimation.current?.()
        if (!isActive) setBoxHeight(undefined)
      },
    })
  }, [isActive, drag])

  useFocusEffect(
    useCallback(() => {
      setIsActive(false)
      setDrag(undefined)
      setBoxHeight(undefined)
      return undefined
    }, []),
  )

  const canDrag = !disabled && !isLocked
  useEffect(() => {
    if (!canDrag || !handle.current) return
    return followDrag(handle.current, {
      onMove: (y) => {
        const { isActive: isExpanded, maxPanelHeight: highest, drag } = latest.current
        // The drag may begin during an animation.
        if (!drag) endAnimation.current?.()
        const height = heightOf(panel.current)
        if (!drag && !isExpanded) setBoxHeight(height)
        const lowest = drag?.lowest ?? (isExpanded ? MIN_HEIGHT : height)
        setDrag({ start: drag?.start ?? y, y, isExpanded, lowest, highest })
      },
      onEnd: () => {
        const { drag } = latest.current
        if (drag) setActive(opensAfter(drag))
      },
    })
  }, [canDrag, latest, setActive])

  const { lowest = 0 } = drag ?? {}
  const draggedHeight = drag && Math.min(maxPanelHeight, Math.max(lowest, getDraggedHeight(drag)))
  return {
    isActive,
    setActive,
    setLockPanelDrag,
    panel,
    handle,
    /** Absent if the content determines the height. */
    panelHeight: draggedHeight ?? (isActive ? maxPanelHeight : undefined),
    boxHeight,
  }
}

const MIN_HEIGHT = 80

const heightOf = (view: View | null) => view?.getBoundingClientRect().height ?? 0
