export { type MediaFile, MediaViewer, type MediaViewerProps } from "./MediaViewer"
