import { type ReactNode, useEffect, useState } from "react"
import { ScreenBelow } from "./ScreenBelow"
import { whenPainted } from "./whenPainted"

/**
 * Renders its children after the browser has painted what is around them. The user sees the outline
 * of a large screen sooner that way.
 */
export const AfterPaint = ({ children, placeholder, showsBelow }: AfterPaintProps) => {
  const [isPainted, setIsPainted] = useState(false)
  useEffect(() => whenPainted(() => setIsPainted(true)), [])
  if (isPainted) return children
  return showsBelow ? <ScreenBelow onMissing={() => setIsPainted(true)} /> : placeholder
}

type AfterPaintProps = {
  children: ReactNode
  /** Keeps the place of the children until then. */
  placeholder?: ReactNode
  /**
   * Until then, the user sees the screen below instead of an empty one. If that isn't visible, the
   * children are rendered at once.
   */
  showsBelow?: boolean
}
