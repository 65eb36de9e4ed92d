/*
 * Turns pointer events on the frame into one gesture at a time and applies it to the styles of the
 * strip or the visible page. A touch starts as "waiting"; the first movement beyond the tap reach
 * decides what it becomes, and a second finger can make it a pinch. Movements are measured from
 * `start`, which is set anew whenever the gesture changes. Lifting the last finger completes the
 * gesture, and only then are the callbacks for turning, closing or tapping used. Settings are read
 * through a function, so that each event sees the current ones.
 */
import { isOnSlider } from "./isOnSlider"
import {
  keepInside,
  type Point,
  pagesSwiped,
  type Size,
  toggleZoom,
  UNZOOMED,
  type Zoom,
  zoomAt,
} from "./zoom"

export type PagerSettings = {
  canZoom: boolean
  /** How far a page must be dragged down to close it. */
  swipeDownThreshold: number
  /**
   * A step of 1 is the page to the right, -1 the one to the left.
   */
  hasPage: (step: -1 | 1) => boolean
  onTurn: (step: -1 | 1) => void
  onSwipeDown: () => void
  onTap: () => void
}

type PagerElements = {
  frame: HTMLElement
  /** Contains the pages side by side. */
  strip: HTMLElement
  /** The visible page. */
  page: () => HTMLElement | null
}

/** "waiting": may still become a tap. "over": movements are ignored until the next gesture. */
type Gesture = "waiting" | "turn" | "move" | "drop" | "pinch" | "over"

/** A finger that moves further than this is not tapping. */
const TAP_REACH = 10
const DOUBLE_TAP = 300
const GLIDE = "250ms cubic-bezier(0.2, 0.8, 0.2, 1)"

/**
 * Lets the user turn, zoom, move and drag down the pages until the returned function is called.
 * Styles are changed directly, because rendering for each movement would lag behind the finger.
 */
export const followFingers = (
  { frame, strip, page }: PagerElements,
  settings: () => PagerSettings,
): (() => void) => {
  // Positions by pointer id, relative to the frame's centre. The order is that of touching, so the
  // first entry leads the drags.
  const fingers = new Map<number, Point>()
  let gesture: Gesture = "over"
  /** The zoom of the visible page. It is reset when another page is shown. */
  let zoom = UNZOOMED
  // The element that `zoom` belongs to. Comparing it with the visible page shows that another page
  // has come up.
  let zoomed: HTMLElement | null = null
  let start = { point: { x: 0, y: 0 }, zoom }
  let trail: { x: number; time: number }[] = []
  let lastTap = { time: 0, point: { x: 0, y: 0 } }
  let tapping: ReturnType<typeof setTimeout> | undefined

  // At scale 1, the offset isn't limited while the fingers move, so a pinch can drag the whole
  // page. The glide at its end then brings the page back to the centre.
  const showZoom = (next: Zoom, isGliding = false) => {
    const shown = page()
    if (!shown) return
    zoom = isGliding || next.scale > 1 ? keepInside(next, sizeOf(frame), pictureIn(shown)) : next
    move(shown, zoom, isGliding)
  }

  const begin = (next: Gesture) => {
    gesture = next
    const fingersNow = [...fingers.values()]
    start = { point: middle(fingersNow), zoom }
  }

  // Decides by the main direction. An enlarged picture is moved, unless it is pushed sideways
  // beyond its edge.
  const decide = (by: Point): Gesture => {
    const isAcross = Math.abs(by.x) > Math.abs(by.y)
    const shown = page()
    if (zoom.scale > 1 && shown) {
      const next = { ...zoom, x: zoom.x + by.x }
      // If the limit is 150 and x is 150, moving by 12 gives 162, which is cut back to 150: the
      // edge is reached. From 140, the result would differ from x, so the picture moves.
      const isAtEdge = keepInside(next, sizeOf(frame), pictureIn(shown)).x === zoom.x
      return isAcross && isAtEdge ? "turn" : "move"
    }
    if (isAcross) return "turn"
    return by.y > 0 ? "drop" : "over"
  }

  const onDown = (event: PointerEvent) => {
    if (event.button > 0 || isOnSlider(event)) return
    fingers.set(event.pointerId, fromMiddle(event, frame))
    trail = []
    if (page() !== zoomed) zoom = UNZOOMED
    zoomed = page()
    if (fingers.size === 1) begin("waiting")
    else if (fingers.size === 2 && settings().canZoom && gesture !== "turn") begin("pinch")
  }

  const onMove = (event: PointerEvent) => {
    const previous = fingers.get(event.pointerId)
    if (!previous || gesture === "over") return
    const before = [...fingers.values()]
    fingers.set(event.pointerId, fromMiddle(event, frame))
    const now = [...fingers.values()]
    if (gesture === "pinch") {
      const [from, to] = [middle(before), middle(now)]
      // First follows the middle of the fingers, then zooms around its new place, so that the same
      // spot of the picture stays between them.
      const moved = { ...zoom, x: zoom.x + to.x - from.x, y: zoom.y + to.y - from.y }
      showZoom(zoomAt(moved, spread(now) / spread(before), to))
      return
    }
    const point = now[0]!
    const by = { x: point.x - start.point.x, y: point.y - start.point.y }
    if (gesture === "waiting") {
      if (Math.hypot(by.x, by.y) <= TAP_REACH) return
      // Starts measuring again from here, so that the page doesn't jump by the distance that was
      // needed to rule out a tap.
      begin(decide(by))
      // Captures the pointer, so that the element below the finger isn't pressed.
      frame.setPointerCapture(event.pointerId)
      return
    }
    // Keeps the last five positions, so that the speed is that of the end of the swipe, not of its
    // whole length.
    trail = [...trail.slice(-4), { x: point.x, time: event.timeStamp }]
    if (gesture === "turn") {
      // Where no page follows, the strip gives way by only a third: 90 pixels of the finger move
      // it by 30.
      const isLast = !settings().hasPage(by.x < 0 ? 1 : -1)
      strip.style.transition = "none"
      // Uses `translate`, because the strip's `transform` already holds the position of the
      // current page. The browser adds up both.
      strip.style.translate = `${isLast ? by.x / 3 : by.x}px 0`
    } else if (gesture === "move") {
      showZoom({ ...zoom, x: start.zoom.x + by.x, y: start.zoom.y + by.y })
    } else if (gesture === "drop") {
      move(page(), { scale: 1, x: 0, y: Math.max(0, by.y) })
    }
  }

  const onUp = (event: PointerEvent) => {
    const point = fingers.get(event.pointerId)
    if (!point) return
    fingers.delete(event.pointerId)
    const ended = gesture
    if (ended === "pinch") {
      showZoom(zoom, true)
      // The remaining finger continues to move the picture.
      begin(zoom.scale > 1 ? "move" : "over")
      return
    }
    // Other gestures go on until the last finger is lifted.
    if (fingers.size) return
    gesture = "over"
    const by = { x: point.x - start.point.x, y: point.y - start.point.y }
    const isCancelled = event.type === "pointercancel"
    if (ended === "waiting" && !isCancelled && !isControl(event.target)) tap(point)
    if (ended === "turn") {
      const step = isCancelled ? 0 : pagesSwiped(by.x, speedOf(trail), frame.clientWidth)
      // Both properties glide together: `translate` returns to 0 while turning changes
      // `transform`, so the strip continues from where the finger left it.
      strip.style.transition = `translate ${GLIDE}, transform ${GLIDE}`
      strip.style.translate = "0 0"
      if (step && settings().hasPage(step)) settings().onTurn(step)
    }
    if (ended === "drop") {
      if (by.y > settings().swipeDownThreshold && !isCancelled) settings().onSwipeDown()
      else move(page(), UNZOOMED, true)
    }
  }

  const tap = (point: Point) => {
    const { canZoom, onTap } = settings()
    clearTimeout(tapping)
    // Without zooming there is no double tap to wait for, so the tap counts at once.
    if (!canZoom) return onTap()
    const now = performance.now()
    const { x, y } = lastTap.point
    const isSecond = now - lastTap.time < DOUBLE_TAP && Math.hypot(point.x - x, point.y - y) < 40
    // Time 0 makes a third quick tap count as a first one, instead of toggling the zoom again.
    lastTap = { time: isSecond ? 0 : now, point }
    if (isSecond) showZoom(toggleZoom(zoom, point), true)
    else tapping = setTimeout(() => settings().onTap(), DOUBLE_TAP)
  }

  // The limits of the offset depend on the frame's size, so a zoom isn't kept when it changes, for
  // instance when a phone is turned.
  const onResize = new ResizeObserver(() => showZoom(UNZOOMED))
  onResize.observe(frame)
  const events = new AbortController()
  const { signal } = events
  frame.addEventListener("pointerdown", onDown, { signal })
  frame.addEventListener("pointermove", onMove, { signal })
  frame.addEventListener("pointerup", onUp, { signal })
  frame.addEventListener("pointercancel", onUp, { signal })
  return () => {
    events.abort()
    onResize.disconnect()
    clearTimeout(tapping)
  }
}

const move = (page: HTMLElement | null, { scale, x, y }: Zoom, isGliding = false) => {
  if (!page) return
  page.style.transition = isGliding ? `transform ${GLIDE}` : "none"
  page.style.transform = `translate(${x}px, ${y}px) scale(${scale})`
}

const sizeOf = ({ clientWidth, clientHeight }: HTMLElement): Size => ({
  width: clientWidth,
  height: clientHeight,
})

/**
 * Until the picture has loaded, or if the page has none, the page's own size is used.
 */
const pictureIn = (page: HTMLElement): Size => {
  const picture = page.querySelector("img")
  return picture?.naturalWidth
    ? { width: picture.naturalWidth, height: picture.naturalHeight }
    : sizeOf(page)
}

const fromMiddle = ({ clientX, clientY }: PointerEvent, frame: HTMLElement): Point => {
  const { left, top, width, height } = frame.getBoundingClientRect()
  return { x: clientX - left - width / 2, y: clientY - top - height / 2 }
}

const middle = (points: readonly Point[]): Point => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
})

/**
 * At least 1, because the distance is also a divisor and two fingers could be at the same point.
 */
const spread = ([one, other]: readonly Point[]) =>
  Math.max(1, Math.hypot(one!.x - other!.x, one!.y - other!.y))

/** The final speed in pixels per millisecond. */
const speedOf = (trail: readonly { x: number; time: number }[]) => {
  const [first, last] = [trail[0], trail.at(-1)]
  // From x = 0 to -40 within 50 ms is -0.8. A single position gives 0, so such a swipe counts as
  // slow.
  return first && last && last.time > first.time ? (last.x - first.x) / (last.time - first.time) : 0
}

const isControl = (target: EventTarget | null) =>
  target instanceof Element && Boolean(target.closest("button, input, [role=button]"))
