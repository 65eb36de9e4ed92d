export { type MediaFile, MediaGallery, type MediaGalleryProps, MediaPage } from "./MediaGallery"
export { MediaViewer, type MediaViewerProps } from "./MediaViewer"
export { VideoPlayer, type VideoPlayerProps } from "./VideoPlayer"
