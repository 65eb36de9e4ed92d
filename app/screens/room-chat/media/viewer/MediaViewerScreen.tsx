import { useEffect } from "react"
import { MediaGallery, type MediaGalleryProps } from "@/chat-views"
import { modalSlice, useGuestHandler } from "@/data/hooks"
import { Navigation, useEscape, useRouteParameters } from "@/platform/navigation"
import { useDarkStatusBar } from "../useDarkStatusBar"

/** Shows the photos and videos of a message in full size. */
export const MediaViewerScreen = () => {
  const {
    attachments = NONE,
    pressedIndex,
    hasSaveButton = true,
  } = useRouteParameters("MediaViewer").props
  const { isGuestViewer } = useGuestHandler()
  useDarkStatusBar()
  useEscape(goBack)

  // Don't ask guests to register while they are looking at a picture.
  useEffect(() => {
    if (!isGuestViewer) return
    modalSlice.stopTimer()
    return modalSlice.hideWithNextFireTimeout
  }, [isGuestViewer])

  return (
    <MediaGallery
      attachments={attachments}
      pressedIndex={pressedIndex}
      hasSaveButton={hasSaveButton && !isGuestViewer}
      onClose={goBack}
    />
  )
}

const NONE: MediaGalleryProps["attachments"] = []

const goBack = () => {
  Navigation.back()
}
