export { type MediaFile, MediaPages, type MediaPagesProps } from "./MediaPages"
export { MediaViewer, type MediaViewerProps } from "./MediaViewer"
export { VideoPlayer, type VideoPlayerProps } from "./VideoPlayer"
