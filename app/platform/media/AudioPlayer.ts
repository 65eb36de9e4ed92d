type AudioEvents = {
  /** It has started or paused, also when the device made it. */
  onChange?: (isPlaying: boolean) => void
  onEnd?: () => void
  onError?: () => void
}

/** Plays one sound. Starting another one pauses it. */
export class AudioPlayer {
  readonly id: number
  /** Where it goes on, in seconds. */
  #position = 0

  constructor(
    /** One that the browser can play. */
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
      // The browser wants a tap first.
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

  /** Nothing is heard of it any more. */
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

let lastId = 0

/**
 * Phones let a page start a sound by itself only in an element that a tap has started before. So
 * all players use the same one, and the next voice message can follow the last.
 */
let element: HTMLAudioElement | undefined
let owner: AudioPlayer | undefined

const createElement = () => {
  const created = new Audio()
  const tellChange = () => owner?.events.onChange?.(!created.paused)
  created.addEventListener("play", tellChange)
  created.addEventListener("pause", tellChange)
  created.addEventListener("ended", () => owner?.events.onEnd?.())
  created.addEventListener("error", () => owner?.events.onError?.())
  const makeWay = ({ target }: Event) => {
    if (!(target as HTMLMediaElement).muted) created.pause()
  }
  // A video that starts is heard alone. Such events don't bubble.
  document.addEventListener("play", makeWay, { capture: true })
  return created
}
