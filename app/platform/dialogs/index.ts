export { AlertHost } from "./AlertHost"
export { type Alert, type AlertButton, showAlert } from "./alerts"
