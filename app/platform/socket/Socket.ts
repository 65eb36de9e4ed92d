import { EventEmitter, type Subscription } from "@/platform/events"
import { onConnectionChange } from "@/platform/network"

const SECOND = 1000
const HEARTBEAT_INTERVAL = 30 * SECOND
/**
 * Timers of a hidden page may run only once a minute. After a longer pause, the page was suspended.
 */
const LONGEST_REST = 90 * SECOND
const LONGEST_WAIT = 30 * SECOND
/** On some networks, the browser would try for minutes to open a websocket. */
const TIME_TO_OPEN = 10 * SECOND
/** How long the service may take to answer a heartbeat. */
const TIME_TO_ANSWER = 10 * SECOND

export type SocketOptions = {
  /** Contains credentials: never log it. */
  baseURL: string
  heartbeatMessage: object
  /** A text that the service's answers to heartbeats contain. */
  heartbeatAnswer: string
}

type SocketEvents = { open: []; close: []; message: [{ data: string }] }

/** A websocket that connects by itself, and again after each loss until it is closed on purpose. */
export class Socket {
  lastOpened?: Date
  private readonly options: SocketOptions
  private readonly events = new EventEmitter<SocketEvents>()
  private readonly network = onConnectionChange((isThere) => this.followNetwork(isThere))
  private connection?: WebSocket
  private heartbeat?: ReturnType<typeof setInterval>
  private lastBeat = 0
  /** Whether the service has ever answered a heartbeat. */
  private answersBeats = false
  /** Connects again if it isn't stopped by an answer, or by the websocket opening. */
  private limit?: ReturnType<typeof setTimeout>
  private reopening?: ReturnType<typeof setTimeout>
  private failures = 0
  /** Frames to send when the connection opens. */
  private unsent: string[] = []

  constructor(options: SocketOptions) {
    this.options = options
    this.open()
  }

  get connected(): boolean {
    return this.connection?.readyState === WebSocket.OPEN
  }

  addEventListener<Name extends keyof SocketEvents>(
    name: Name,
    listener: (...args: SocketEvents[Name]) => void,
  ): Subscription {
    return this.events.addListener(name, listener)
  }

  open(): void {
    if (this.connection) return
    this.cancelReopening()
    const connection = new WebSocket(this.options.baseURL)
    connection.onopen = () => this.onOpen()
    connection.onmessage = (event) => this.onMessage(event)
    connection.onclose = () => this.onLoss()
    this.connection = connection
    this.limit = setTimeout(() => this.onLoss(), TIME_TO_OPEN)
  }

  close(): void {
    this.cancelReopening()
    this.failures = 0
    this.drop()
  }

  reconnect(): void {
    this.close()
    this.open()
  }

  /** Closes the connection for good and removes all listeners. */
  destroy(): void {
    this.network.remove()
    for (const name of ["open", "close", "message"] as const) this.events.removeAllListeners(name)
    this.close()
    this.unsent = []
  }

  /** Without a connection, the frame is queued until there is one. */
  send(frame: object): void {
    const text = JSON.stringify(frame)
    if (this.connected) this.connection?.send(text)
    else this.unsent.push(text)
  }

  private onOpen(): void {
    clearTimeout(this.limit)
    this.failures = 0
    this.lastOpened = new Date()
    this.lastBeat = Date.now()
    this.heartbeat = setInterval(() => this.beat(), HEARTBEAT_INTERVAL)
    for (const text of this.unsent.splice(0)) this.connection?.send(text)
    this.beat()
    this.events.emit("open")
  }

  private onMessage(event: MessageEvent<string>): void {
    clearTimeout(this.limit)
    this.answersBeats ||= event.data.includes(this.options.heartbeatAnswer)
    this.events.emit("message", event)
  }

  private onLoss(): void {
    const longest = Math.min(SECOND * 2 ** this.failures, LONGEST_WAIT)
    this.failures += 1
    // A random delay. Otherwise all clients would reconnect at the same moment after a restart of
    // the service.
    const wait = longest * (0.5 + Math.random() / 2)
    this.reopening = setTimeout(() => this.open(), wait)
    this.drop()
  }

  /**
   * The browser may take many minutes to notice that the connection is lost. So connect again if a
   * heartbeat gets no answer, or if the page was suspended: the service has then probably closed the
   * connection.
   */
  private beat(): void {
    const rest = Date.now() - this.lastBeat
    this.lastBeat = Date.now()
    if (rest > LONGEST_REST) return void this.reconnect()
    this.send(this.options.heartbeatMessage)
    clearTimeout(this.limit)
    if (this.answersBeats) this.limit = setTimeout(() => this.reconnect(), TIME_TO_ANSWER)
  }

  /** Doesn't wait for the service to confirm: if it is unreachable, that takes minutes. */
  private drop(): void {
    const { connection } = this
    if (!connection) return
    this.connection = undefined
    clearTimeout(this.limit)
    clearInterval(this.heartbeat)
    connection.onopen = connection.onmessage = connection.onclose = null
    connection.close()
    this.events.emit("close")
  }

  private cancelReopening(): void {
    clearTimeout(this.reopening)
    this.reopening = undefined
  }

  /** After the network is lost, the browser may consider the connection open for minutes. */
  private followNetwork(isThere: boolean): void {
    if (!isThere) {
      if (this.connection) this.onLoss()
    } else if (!this.connected && (this.connection || this.reopening !== undefined)) {
      this.reconnect()
    }
  }
}
