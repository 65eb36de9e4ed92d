/*
 * iOS doesn't resize the page for the keyboard. It covers the lower part of the page, and moves the
 * upper part out of sight. This tells the styles which area stays visible, so that the page and its
 * layers can fill exactly that:
 *
 * - `--visible-top` and `--visible-height`, set only while a part of the page is covered
 * - `--bottom-inset`, the height of the home indicator, or 0 while the keyboard covers it. Use it
 *   instead of `env(safe-area-inset-bottom)`.
 */

const update = () => {
  const { style, clientHeight } = document.documentElement
  const { scale, offsetTop, height } = visualViewport ?? NOTHING_COVERED
  // Zooming in also reduces the visible part of the page, but covers nothing.
  const visible = Math.round(height * scale)
  const isCovered = visible < clientHeight - ROUNDING
  const top = Math.min(offsetTop, clientHeight - visible)
  style.setProperty("--visible-top", isCovered ? `${top}px` : null)
  style.setProperty("--visible-height", isCovered ? `${visible}px` : null)
  style.setProperty("--bottom-inset", isCovered ? "0px" : "env(safe-area-inset-bottom)")
}

const NOTHING_COVERED = { scale: 1, offsetTop: 0, height: Number.POSITIVE_INFINITY }
/** In pixels. The browser rounds the height of the page. */
const ROUNDING = 1

if (globalThis.document) update()
globalThis.visualViewport?.addEventListener("resize", update)
globalThis.visualViewport?.addEventListener("scroll", update)
