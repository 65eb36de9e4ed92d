import { EventEmitter, type Subscription } from "@/platform/events"
import { onConnectionChange } from "@/platform/network"

const SECOND = 1000
const HEARTBEAT_INTERVAL = 30 * SECOND
/** Timers of a hidden page may run only once a minute. When they rested longer, the page slept. */
const LONGEST_REST = 90 * SECOND
const LONGEST_WAIT = 30 * SECOND

export type SocketOptions = {
  /** Holds credentials: never to be logged. */
  baseURL: string
  heartbeatMessage: object
}

type SocketEvents = { open: []; close: []; message: [{ data: string }] }

/** A connection that opens by itself, and again after each loss until it is closed on purpose. */
export class Socket {
  lastOpened?: Date
  private readonly options: SocketOptions
  private readonly events = new EventEmitter<SocketEvents>()
  private readonly network = onConnectionChange((isThere) => this.followNetwork(isThere))
  private connection?: WebSocket
  private heartbeat?: ReturnType<typeof setInterval>
  private lastBeat = 0
  private reopening?: ReturnType<typeof setTimeout>
  private failures = 0
  /** Frames that wait for the connection. */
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
    connection.onmessage = (event) => this.events.emit("message", event)
    connection.onclose = () => this.onLoss()
    this.connection = connection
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

  /** Ends the connection for good. Nobody hears of it any more. */
  destroy(): void {
    this.network.remove()
    for (const name of ["open", "close", "message"] as const) this.events.removeAllListeners(name)
    this.close()
    this.unsent = []
  }

  /** What is sent without a connection leaves as soon as there is one. */
  send(frame: object): void {
    const text = JSON.stringify(frame)
    if (this.connected) this.connection?.send(text)
    else this.unsent.push(text)
  }

  private onOpen(): void {
    this.failures = 0
    this.lastOpened = new Date()
    this.lastBeat = Date.now()
    this.heartbeat = setInterval(() => this.beat(), HEARTBEAT_INTERVAL)
    for (const text of this.unsent.splice(0)) this.connection?.send(text)
    this.events.emit("open")
  }

  private onLoss(): void {
    const longest = Math.min(SECOND * 2 ** this.failures, LONGEST_WAIT)
    this.failures += 1
    // By chance, or all clients would return in one moment after a restart of the service.
    const wait = longest * (0.5 + Math.random() / 2)
    this.reopening = setTimeout(() => this.open(), wait)
    this.drop()
  }

  /** After a sleep the other side has probably given up, which the browser may not know yet. */
  private beat(): void {
    const rest = Date.now() - this.lastBeat
    this.lastBeat = Date.now()
    if (rest > LONGEST_REST) this.reconnect()
    else this.send(this.options.heartbeatMessage)
  }

  /** Doesn't wait for the other side to agree: when it is gone, that takes minutes. */
  private drop(): void {
    const { connection } = this
    if (!connection) return
    this.connection = undefined
    clearInterval(this.heartbeat)
    connection.onopen = connection.onmessage = connection.onclose = null
    connection.close()
    this.events.emit("close")
  }

  private cancelReopening(): void {
    clearTimeout(this.reopening)
    this.reopening = undefined
  }

  /** The browser may take a connection for open for minutes after its network has gone. */
  private followNetwork(isThere: boolean): void {
    if (!isThere) {
      if (this.connection) this.onLoss()
    } else if (!this.connected && (this.connection || this.reopening !== undefined)) {
      this.reconnect()
    }
  }
}
