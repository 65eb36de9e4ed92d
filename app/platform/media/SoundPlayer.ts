type AudioEvents = {
  /** Playback has started or paused, possibly by the device. */
  onChange?: (isPlaying: boolean) => void
  onEnd?: () => void
  onError?: () => void
}

/** Plays one sound. Starting another one pauses it. */
export class SoundPlayer {
  readonly id: number
  /** The position in seconds at which playback continues. */
  #position = 0

  constructor(
    /** An address that the browser can play. */
    readonly address: string,
    readonly events: AudioEvents = {},
  ) {
    lastId += 1
    this.id = lastId
  }

  get isPlaying(): boolean {
    return owner === this && !element?.paused
  }

  /** In seconds. */
  get currentTime(): number {
    return owner === this ? (element?.currentTime ?? 0) : this.#position
  }

  play(): void {
    const sound = this.#take()
    sound.play().catch((error: Error) => {
      // The browser doesn't allow sound before the user's first tap.
      if (error.name === "NotAllowedError") this.events.onChange?.(false)
    })
  }

  pause(): void {
    if (owner === this) element?.pause()
  }

  seek(seconds: number): void {
    this.#position = seconds
    if (owner === this && element) element.currentTime = seconds
  }

  /** Stops playback. No events are sent any more. */
  destroy(): void {
    if (owner !== this || !element) return
    owner = undefined
    element.pause()
    element.removeAttribute("src")
    element.load()
  }

  #take(): HTMLAudioElement {
    element ??= createElement()
    if (owner === this) return element
    if (owner) owner.#leave()
    owner = this
    element.src = this.address
    element.currentTime = this.#position
    return element
  }

  #leave(): void {
    this.#position = this.currentTime
    this.events.onChange?.(false)
  }
}

/** Pauses whatever plays, so that the microphone doesn't record it. */
export const pauseSound = (): void => element?.pause()

let lastId = 0

/**
 * All players share one audio element, so that the next voice message can start automatically:
 * phones let a page start a sound without a tap only in an element that a tap has started before.
 */
let element: HTMLAudioElement | undefined
let owner: SoundPlayer | undefined

const createElement = () => {
  const created = new Audio()
  const reportChange = () => owner?.events.onChange?.(!created.paused)
  created.addEventListener("play", reportChange)
  created.addEventListener("pause", reportChange)
  created.addEventListener("ended", () => owner?.events.onEnd?.())
  created.addEventListener("error", () => owner?.events.onError?.())
  const pauseForVideo = ({ target }: Event) => {
    if (!(target as HTMLMediaElement).muted) created.pause()
  }
  // Pause when a video with sound starts. Play events don't bubble, so they must be captured.
  document.addEventListener("play", pauseForVideo, { capture: true })
  return created
}
