import { type ReactNode, useEffect, useState } from "react"

/**
 * Renders its children after the browser has painted what is around them. The user sees the outline
 * of a large screen sooner that way.
 */
export const AfterPaint = ({ children }: { children: ReactNode }) => {
  const [isPainted, setIsPainted] = useState(false)
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>
    const finish = () => {
      timer = setTimeout(() => setIsPainted(true))
    }
    // Browsers don't paint hidden pages.
    if (document.hidden) finish()
    const frame = requestAnimationFrame(finish)
    return () => {
      cancelAnimationFrame(frame)
      clearTimeout(timer)
    }
  }, [])
  return isPainted && children
}
