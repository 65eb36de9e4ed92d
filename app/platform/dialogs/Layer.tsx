import {
  type HTMLAttributes,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react"
import { createPortal } from "react-dom"
import { interceptBack } from "@/platform/navigation"
import styles from "./Layer.module.css"

/**
 * Lies over the whole page, above the layers opened before it, and holds the focus until it closes.
 * What it showed stays while it fades out.
 */
export const Layer = ({
  isOpen,
  onDismiss,
  onClosed,
  className = "",
  children,
  ...rest
}: LayerProps) => {
  const dialog = useRef<HTMLDialogElement>(null)
  const pressed = useRef<EventTarget>(undefined)
  const [isDrawn, setIsDrawn] = useState(isOpen)
  if (isOpen && !isDrawn) setIsDrawn(true)
  // The content comes once the dialog stands, so that it can measure itself and take the focus.
  const [hasContent, setHasContent] = useState(false)

  const latest = useRef({ onDismiss, onClosed, children })
  latest.current = { onDismiss, onClosed, children: isOpen ? children : latest.current.children }

  useLayoutEffect(() => {
    const element = dialog.current
    if (!isOpen || !element) return
    const returnCaret = rememberCaret()
    open(element)
    setHasContent(true)
    const release = interceptBack(() => latest.current.onDismiss?.(), true)
    return () => {
      release()
      pressed.current = undefined
      element.close()
      // React keeps the caret where it is until it has drawn.
      queueMicrotask(returnCaret)
    }
  }, [isOpen])

  useEffect(() => {
    if (isOpen || !isDrawn) return
    const timer = setTimeout(() => {
      setIsDrawn(false)
      setHasContent(false)
      latest.current.onClosed?.()
    }, FADE_OUT)
    return () => clearTimeout(timer)
  }, [isOpen, isDrawn])

  if (!isDrawn) return null
  return createPortal(
    <dialog
      {...rest}
      ref={dialog}
      tabIndex={-1}
      className={`${styles.layer} ${className}`}
      onCancel={(event) => {
        // Layers opened from this one, and pickers of files, are cancelled by themselves.
        if (event.target !== event.currentTarget) return
        event.preventDefault()
        onDismiss?.()
      }}
      onClose={({ currentTarget }) => {
        // A browser closes a dialog unasked when Escape or back is pressed again and again.
        if (!isOpen || currentTarget.open) return
        open(currentTarget)
        onDismiss?.()
      }}
      onPointerDown={(event) => {
        pressed.current = event.target
      }}
      onClickCapture={(event) => {
        // The finger that opened the layer is lifted above it; that presses nothing.
        if (event.detail > 0 && !pressed.current) event.stopPropagation()
      }}
      onClick={(event) => {
        event.stopPropagation()
        if (event.target === event.currentTarget && event.target === pressed.current) onDismiss?.()
      }}
      // What lies below must not close as well.
      onKeyDown={(event) => event.stopPropagation()}
    >
      {hasContent && latest.current.children}
    </dialog>,
    document.body,
  )
}

export type LayerProps = Omit<HTMLAttributes<HTMLDialogElement>, "onClick" | "onClose"> & {
  isOpen: boolean
  /** Called for Escape, the browser's back and a press beside the content. */
  onDismiss?: () => void
  /** Called when it has faded out. */
  onClosed?: () => void
  children?: ReactNode
}

const FADE_OUT = 150

/** The focus goes to no button: the layer is read from its start, and a key still held presses nothing. */
const open = (element: HTMLDialogElement) => {
  element.showModal()
  element.focus({ preventScroll: true })
}

/** A browser gives the field below its focus back, but not its caret: letters would go nowhere. */
const rememberCaret = (): (() => void) => {
  const field = document.activeElement as HTMLInputElement | null
  const { selectionStart: start, selectionEnd: end } = field ?? {}
  return () => {
    // Only fields for text have one.
    if (typeof start !== "number" || field !== document.activeElement) return
    field?.setSelectionRange(start, end ?? start)
  }
}
