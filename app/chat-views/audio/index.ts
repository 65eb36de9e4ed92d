export { AudioPlayer } from "./AudioPlayer"
export {
  AudioPlayerContainer,
  type AudioPlayerContainerProps,
  type AudioPlayerViewProps,
  type Player,
} from "./AudioPlayerContainer"
export { useStartClip } from "./useStartClip"
