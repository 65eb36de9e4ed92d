import { type ReactNode, useEffect, useState } from "react"
import { whenPainted } from "./whenPainted"

/**
 * Renders its children after the browser has painted what is around them. The user sees the outline
 * of a large screen sooner that way.
 */
export const AfterPaint = ({ children, placeholder }: AfterPaintProps) => {
  const [isPainted, setIsPainted] = useState(false)
  useEffect(() => whenPainted(() => setIsPainted(true)), [])
  return isPainted ? children : placeholder
}

type AfterPaintProps = {
  children: ReactNode
  /** Keeps the place of the children until then. */
  placeholder?: ReactNode
}
