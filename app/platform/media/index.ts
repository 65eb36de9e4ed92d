export { clearMetadata } from "./clearMetadata"
export { type CropOptions, cropPicture, shrinkPicture } from "./cropPicture"
export { encodeImage, encodeOpaqueImage } from "./encodeImage"
export { saveToDevice } from "./handOver"
export { openFile } from "./openFile"
export {
  chooseDocuments,
  chooseMedia,
  keepFiles,
  type PickedFile,
  pickDocuments,
  pickMedia,
  takePhoto,
} from "./pickers"
export { SoundPlayer } from "./SoundPlayer"
export type { TranscodeResult } from "./transcode"
export { type VideoHandle, VideoView, type VideoViewProps } from "./VideoView"
export { type RecorderState, VoiceRecorder } from "./VoiceRecorder"
export { canTranscode, makeVideoStill, readMediaDuration, transcodeVideo } from "./video"
