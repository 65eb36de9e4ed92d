export { AlertHost } from "./AlertHost"
export { type Alert, type AlertButton, showAlert } from "./alerts"
export { Layer, type LayerProps } from "./Layer"
