import { type ReactNode, useEffect, useRef } from "react"
import { followFingers, type PagerSettings } from "./followFingers"
import styles from "./ZoomPager.module.css"

export type ZoomPagerProps = {
  /** The number of pages. */
  count: number
  /** The index of the visible page. */
  index: number
  renderPage: (index: number) => ReactNode
  /** Allows zooming with two fingers or a double tap. */
  canZoom?: boolean
  swipeDownThreshold?: number
  onChange?: (index: number) => void
  /** The user has dragged the page down to close it. */
  onSwipeDown?: () => void
  /** Called for a tap outside of all buttons and fields. */
  onTap?: () => void
}

/** Pages side by side that can be swiped and zoomed. */
export const ZoomPager = ({
  count,
  index,
  renderPage,
  canZoom = true,
  swipeDownThreshold = 100,
  onChange,
  onSwipeDown,
  onTap,
}: ZoomPagerProps) => {
  const frame = useRef<HTMLDivElement>(null)
  const strip = useRef<HTMLDivElement>(null)
  const page = useRef<HTMLDivElement>(null)

  const hasPage = (step: number) => index + step >= 0 && index + step < count
  const turn = (step: number) => {
    if (hasPage(step)) onChange?.(index + step)
  }
  const settings: PagerSettings = {
    canZoom,
    swipeDownThreshold,
    hasPage,
    onTurn: turn,
    onSwipeDown: () => onSwipeDown?.(),
    onTap: () => onTap?.(),
  }
  const latest = useRef({ settings, turn })
  latest.current = { settings, turn }

  useEffect(() => {
    if (!frame.current || !strip.current) return
    const elements = { frame: frame.current, strip: strip.current, page: () => page.current }
    return followFingers(elements, () => latest.current.settings)
  }, [])

  useEffect(() => {
    const onKeyDown = ({ key, target }: KeyboardEvent) => {
      if (target instanceof HTMLInputElement) return
      if (key === "ArrowLeft") latest.current.turn(-1)
      if (key === "ArrowRight") latest.current.turn(1)
    }
    window.addEventListener("keydown", onKeyDown, { capture: true })
    return () => window.removeEventListener("keydown", onKeyDown, { capture: true })
  }, [])

  const drawn = [index - 1, index, index + 1].filter((each) => each >= 0 && each < count)
  return (
    <div ref={frame} className={styles.frame}>
      <div ref={strip} className={styles.strip} style={{ transform: `translateX(${-index}00%)` }}>
        {drawn.map((each) => (
          <div
            key={each}
            ref={each === index ? page : undefined}
            className={styles.page}
            style={{
              left: `${each}00%`,
              right: `${-each}00%`,
              // Resets the zoom of pages that are left.
              transform: each === index ? undefined : "none",
            }}
            inert={each !== index}
          >
            {renderPage(each)}
          </div>
        ))}
      </div>
    </div>
  )
}
