import {
  createContext,
  type HTMLAttributes,
  type ReactNode,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from "react"
import { createPortal } from "react-dom"
import { interceptBack, useIsFocused } from "@/platform/navigation"
import styles from "./Layer.module.css"
import { openLayer } from "./openLayer"

/**
 * A modal dialog that covers the page and all layers opened before it, and traps the focus until it
 * closes. It keeps its last content while it fades out. If another screen opens, for instance with a
 * notification, the dialog waits until the user returns.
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
  // The content is rendered after the dialog has opened, so that it can measure itself and take the
  // focus.
  const [hasContent, setHasContent] = useState(false)

  const latest = useRef({ onDismiss, onClosed, children })
  latest.current = { onDismiss, onClosed, children: isOpen ? children : latest.current.children }

  const isOuterVisible = useContext(IsOuterVisible)
  const isShown = useIsFocused() && isOpen && isOuterVisible
  const [isVisible, setVisible] = useState(false)
  useLayoutEffect(() => {
    const element = dialog.current
    if (!isShown || !element) return
    const dismiss = () => latest.current.onDismiss?.()
    const close = openLayer(element, dismiss)
    setHasContent(true)
    setVisible(true)
    const release = interceptBack(dismiss, "dialog")
    return () => {
      release()
      pressed.current = undefined
      close()
      setVisible(false)
    }
  }, [isShown])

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
      popover="manual"
      aria-modal
      tabIndex={-1}
      className={`${styles.layer} ${className}`}
      onPointerDown={(event) => {
        pressed.current = event.target
      }}
      onClickCapture={(event) => {
        // Ignore the click of a press that began before the layer opened.
        if (event.detail > 0 && !pressed.current) event.stopPropagation()
      }}
      onClick={(event) => {
        event.stopPropagation()
        const isBeside = event.target === event.currentTarget && event.target === pressed.current
        if (isBeside) onDismiss?.()
      }}
      // Keys must not close the layers below as well.
      onKeyDown={(event) => event.stopPropagation()}
    >
      <IsOuterVisible value={isVisible || !isOpen}>
        {hasContent && latest.current.children}
      </IsOuterVisible>
    </dialog>,
    document.body,
  )
}

/**
 * False for a layer inside another one that hasn't opened yet. When the user returns to a screen, its
 * layers open from the outside in, because the latest covers the others.
 */
const IsOuterVisible = createContext(true)

export type LayerProps = Omit<HTMLAttributes<HTMLDialogElement>, "onClick" | "onClose"> & {
  isOpen: boolean
  /** Called for Escape, the browser's back and a press beside the content. */
  onDismiss?: () => void
  /** Called after the layer has faded out. */
  onClosed?: () => void
  children?: ReactNode
}

const FADE_OUT = 150
