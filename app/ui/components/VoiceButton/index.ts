export { VoiceButton } from "./VoiceButton"
