export type Point = { x: number; y: number }
export type Size = { width: number; height: number }

/** The scale of a picture, and its offset from the centre of the frame in pixels. */
export type Zoom = Point & { scale: number }

export const UNZOOMED: Zoom = { scale: 1, x: 0, y: 0 }
const LARGEST = 5
const DOUBLE_TAP = 2.5

/** Zooms by the factor around `point`, which is relative to the centre of the frame. */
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

/** Limits the offset, so that the picture's edge can't be moved into the frame. */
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
 * The number of pages to turn after a swipe: one for a quick swipe, or for a slow one over at least
 * half the width. `speed` is in pixels per millisecond.
 */
export const pagesSwiped = (distance: number, speed: number, width: number): -1 | 0 | 1 => {
  const isQuick = Math.abs(speed) > 0.3 && Math.sign(speed) === Math.sign(distance)
  if (!isQuick && Math.abs(distance) < width / 2) return 0
  return distance < 0 ? 1 : -1
}
