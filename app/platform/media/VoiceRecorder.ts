import { keepUnwritten, makePickedPath, writeFile } from "@/platform/files"
import { pauseSound } from "./SoundPlayer"

/** Also "destroyed" after a stop, because each recorder makes only one recording. */
export type RecorderState = "new" | "prepared" | "recording" | "destroyed"

/** Records the microphone into a file. */
export class VoiceRecorder {
  state: RecorderState = "new"
  /** The path of the finished recording. The caller has to delete the file. */
  path: string | undefined
  #recording: { recorder: MediaRecorder; parts: Blob[]; ended: Promise<void> } | undefined

  /** @param name without the extension, which depends on the formats that the browser supports */
  constructor(readonly name: string) {}

  /** Opens the microphone, which takes a moment. Sounds that play are paused. */
  async prepare(): Promise<void> {
    pauseSound()
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
    const recorder = new MediaRecorder(stream, {
      mimeType: TYPES.find(MediaRecorder.isTypeSupported),
    })
    const parts: Blob[] = []
    recorder.addEventListener("dataavailable", ({ data }) => parts.push(data))
    // The recorder also stops when the device takes the microphone away. Everything until then is
    // kept.
    const ended = new Promise<void>((resolve, reject) => {
      recorder.addEventListener("stop", () => resolve())
      recorder.addEventListener("error", (event) => reject((event as ErrorEvent).error))
    })
    // `stop` waits for it, too, and its caller learns of the error.
    ended.catch(() => {})
    this.#recording = { recorder, parts, ended }
    if (this.state === "new") this.state = "prepared"
    else this.#close()
  }

  record(): void {
    if (this.state !== "prepared" || !this.#recording) throw new Error("The recorder is not ready")
    this.#recording.recorder.start()
    this.state = "recording"
  }

  /** Closes the microphone and saves the recording to the file at `path`. */
  async stop(): Promise<void> {
    const wasRecording = this.state === "recording"
    const recording = this.#recording
    this.#close()
    if (!wasRecording || !recording) return
    await recording.ended
    const type = recording.recorder.mimeType.split(";")[0]!
    const path = makePickedPath(`${this.name}.${type.split("/")[1]}`)
    const content = new Blob(recording.parts, { type })
    // If the device has no space left, the user can still send the recording from memory.
    await writeFile(path, content).catch(() => keepUnwritten(path, content))
    this.path = path
  }

  /** Closes the microphone and discards a running recording. */
  destroy(): void {
    this.#close()
  }

  #close(): void {
    this.state = "destroyed"
    const recorder = this.#recording?.recorder
    if (recorder && recorder.state !== "inactive") recorder.stop()
    for (const track of recorder?.stream.getTracks() ?? []) track.stop()
  }
}

/** In order of preference. The first one can be played by all browsers. */
const TYPES = ["audio/mp4;codecs=mp4a.40.2", "audio/webm;codecs=opus", "audio/ogg;codecs=opus"]
