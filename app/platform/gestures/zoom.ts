export type Point = { x: number; y: number }
export type Size = { width: number; height: number }

/** How a picture lies in its frame: enlarged, and then moved by pixels from the middle. */
export type Zoom = Point & { scale: number }

export const UNZOOMED: Zoom = { scale: 1, x: 0, y: 0 }
const LARGEST = 5
const DOUBLE_TAP = 2.5

/** Enlarges by the factor. What lies under `point`, counted from the middle, stays there. */
export const zoomAt = (zoom: Zoom, factor: number, point: Point): Zoom => {
  const scale = Math.min(Math.max(zoom.scale * factor, 1), LARGEST)
  const grown = scale / zoom.scale
  return {
    scale,
    x: point.x - (point.x - zoom.x) * grown,
    y: point.y - (point.y - zoom.y) * grown,
  }
}

export const toggleZoom = (zoom: Zoom, point: Point): Zoom =>
  zoom.scale > 1 ? UNZOOMED : zoomAt(zoom, DOUBLE_TAP, point)

/** No more empty room beside the picture than it leaves by its shape. */
export const keepInside = ({ scale, x, y }: Zoom, frame: Size, picture: Size): Zoom => {
  const fit = Math.min(frame.width / picture.width, frame.height / picture.height)
  const limit = (place: number, shown: number, room: number) => {
    const most = Math.max(0, (shown * fit * scale - room) / 2)
    return Math.min(Math.max(place, -most), most)
  }
  return {
    scale,
    x: limit(x, picture.width, frame.width),
    y: limit(y, picture.height, frame.height),
  }
}

/**
 * By how many pages a swipe leads on: a quick one by one page, a slow one if it went beyond the
 * middle. `speed` is in pixels a millisecond.
 */
export const pagesSwiped = (distance: number, speed: number, width: number): -1 | 0 | 1 => {
  const isQuick = Math.abs(speed) > 0.3 && Math.sign(speed) === Math.sign(distance)
  if (!isQuick && Math.abs(distance) < width / 2) return 0
  return distance < 0 ? 1 : -1
}
