export { type MediaFile, MediaGallery, type MediaGalleryProps } from "./MediaGallery"
export { MediaViewer, type MediaViewerProps } from "./MediaViewer"
export { VideoPlayer, type VideoPlayerProps } from "./VideoPlayer"
