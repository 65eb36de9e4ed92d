import { useCallback, useRef, useState } from "react"
import { Layer } from "@/platform/dialogs"
import { dismissKeyboard } from "@/platform/keyboard"
import { MediaGallery, type MediaGalleryProps } from "./MediaGallery"

/** Photos and videos above everything else, until the user closes them. */
export const MediaViewer = ({ visible, onCloseViewer, ...pages }: MediaViewerProps) => {
  const [isOpen, setIsOpen] = useState(visible)
  const [wasVisible, setWasVisible] = useState(visible)
  if (visible !== wasVisible) {
    setWasVisible(visible)
    if (visible) setIsOpen(true)
  }
  const shown = useRef(0)
  const remember = useCallback((index: number) => {
    shown.current = index
  }, [])
  const close = () => {
    dismissKeyboard()
    setIsOpen(false)
    onCloseViewer?.(shown.current)
  }
  return (
    <Layer isOpen={isOpen} onDismiss={close}>
      <MediaGallery {...pages} onChange={remember} onClose={close} />
    </Layer>
  )
}

export type MediaViewerProps = Omit<MediaGalleryProps, "onChange" | "onClose"> & {
  /** Opens it; it closes by itself. */
  visible: boolean
  /** Gets the index of the one that was shown last. */
  onCloseViewer?: (index: number) => void
}
