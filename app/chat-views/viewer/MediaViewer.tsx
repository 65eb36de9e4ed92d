import { useCallback, useRef, useState } from "react"
import { common } from "@/foundation"
import { Layer } from "@/platform/dialogs"
import { dismissKeyboard } from "@/platform/keyboard"
import { MediaGallery, type MediaGalleryProps } from "./MediaGallery"

/** Shows a gallery in full screen until the user closes it. */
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
    <Layer isOpen={isOpen} onDismiss={close} aria-label={common.attachment()}>
      <MediaGallery {...pages} onChange={remember} onClose={close} />
    </Layer>
  )
}

export type MediaViewerProps = Omit<MediaGalleryProps, "onChange" | "onClose"> & {
  /** Opens the viewer. The viewer closes by itself. */
  visible: boolean
  /** Called with the index of the last visible page. */
  onCloseViewer?: (index: number) => void
}
