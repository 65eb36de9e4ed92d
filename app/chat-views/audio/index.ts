export { AudioPlayer } from "./AudioPlayer"
export {
  AudioPlayerContainer,
  type AudioPlayerContainerProps,
  type AudioPlayerViewProps,
} from "./AudioPlayerContainer"
export { useStartClip } from "./useStartClip"
