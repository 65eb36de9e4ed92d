import { text } from "./text"

/** The labels of icon buttons for screen readers. */
export const controls = {
  attach: text("control.attach", "Attach"),
  camera: text("control.camera", "Camera"),
  enlargeField: text("control.enlargeField", "Make the text field larger"),
  hidePassword: text("control.hidePassword", "Hide password"),
  mention: text("control.mention", "Mention someone"),
  more: text("control.more", "More actions"),
  nameTopic: text("control.nameTopic", "Name a topic"),
  pause: text("control.pause", "Pause"),
  play: text("control.play", "Play"),
  recordVoice: text("control.recordVoice", "Record a voice message"),
  reload: text("control.reload", "Load again"),
  send: text("control.send", "Send"),
  showPassword: text("control.showPassword", "Show password"),
  shrinkField: text("control.shrinkField", "Make the text field smaller"),
  soundOff: text("control.soundOff", "Turn sound off"),
  soundOn: text("control.soundOn", "Turn sound on"),
  stopRecording: text("control.stopRecording", "Stop recording"),
  toNewest: text("control.toNewest", "To the newest messages"),
  unread: text("control.unread", "Unread messages"),
}
