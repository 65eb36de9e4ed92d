export { drawQrCode } from "./drawQrCode"
export { QrCodeCamera, type QrCodeCameraProps } from "./QrCodeCamera"
