export { CameraPreview } from "./CameraPreview"
