import { type ReactNode, useLayoutEffect, useRef, useState } from "react"
import { createPortal } from "react-dom"
import { whenPainted } from "@/platform/animations"
import styles from "./Banner.module.css"
import { REACHABLE } from "./openLayer"

/**
 * Shows its content at the top of the page, above all screens and layers, and doesn't block them.
 * Without content, nothing is visible.
 */
export const Banner = ({ children }: { children?: ReactNode }) => {
  const banner = useRef<HTMLDivElement>(null)
  const isOpen = Boolean(children)
  const [hasContent, setHasContent] = useState(false)
  useLayoutEffect(() => {
    const element = banner.current
    if (!isOpen || !element) return
    element.showPopover()
    // Screen readers only announce what appears in a region that is already visible.
    const cancel = whenPainted(() => setHasContent(true))
    // A layer that opens later would cover the banner.
    const raise = ({ target, newState }: ToggleEvent) => {
      if (target === element || newState !== "open") return
      element.hidePopover()
      element.showPopover()
    }
    document.addEventListener("toggle", raise, true)
    return () => {
      cancel()
      setHasContent(false)
      document.removeEventListener("toggle", raise, true)
      element.hidePopover()
    }
  }, [isOpen])
  return createPortal(
    <div ref={banner} popover="manual" role="status" className={styles.banner} {...reachable}>
      {hasContent && children}
    </div>,
    document.body,
  )
}

const reachable = { [REACHABLE]: "" }
