export { AlertHost } from "./AlertHost"
export { type Alert, type AlertButton, openAlert, showAlert } from "./alerts"
export { Banner } from "./Banner"
export { Layer, type LayerProps } from "./Layer"
