export {
  AudioPlayerContainer,
  type AudioPlayerContainerProps,
  type AudioPlayerViewProps,
} from "./AudioPlayerContainer"
