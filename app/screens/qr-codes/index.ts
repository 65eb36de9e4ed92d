export { QRCodeScanScreen } from "./QRCodeScanScreen"
export { QRCodeViewScreen } from "./QRCodeViewScreen"
