import {
  type DatabaseClient,
  HttpClient,
  NetworkProgressClient,
  type SocketClient,
  type User,
} from "@/data/protocol"
import { API_ENDPOINT } from "@/foundation"
import type { StorageFailure } from "@/platform/database"
import { EventEmitter, type Subscription } from "@/platform/events"
import { ApiMethods } from "./ApiMethods"
import type { Receipt } from "./payments/openPayments"
import type { ShownChat } from "./rooms/shownChat"
import { ActionQueue } from "./session/ActionQueue"
import { checkAccess } from "./session/checkAccess"
import { deriveDatabaseKey } from "./session/encryption"

/** The data services don't navigate or show dialogs: they report to the screens with these events. */
export type SessionEvents = {
  onAuthenticated: [viewer: User | undefined, authorized: boolean]
  onSynced: [synced: boolean]
  onAppReady: [ready: boolean]
  onMessagesSynced: [synced: boolean]
  /** The HTTP status of a failed request, if it is 500 or more. */
  onErrorHandling: [code: string]
  onNotificationSubscribed: [subscribed: boolean]
  /** The service has refused the credentials of the open session. The listener has to end it. */
  onAccessRefused: []
  /** Records can't be stored, or (without a failure) can be stored again. "lost" ends the session. */
  onStorageFailure: [failure: StorageFailure | undefined]
  /** The session ends as soon as the listeners have closed the screens that show its records. */
  onSessionEnding: []
  /** The room's records are deleted as soon as the listeners have closed the screens of the room. */
  onRoomLeaving: [room: LeftRoom]
  /** The viewer's earnings may have grown. The event has no amounts, so fetch them again. */
  onIncome: []
  /** A payment was made, or will be soon. The listener has to tell the user. */
  onPaid: [receipt: Receipt]
  /** Something failed that no caller waits for, so the listener has to tell the user. */
  onBackgroundFailure: [failure: BackgroundFailure]
}

export type LeftRoom = {
  roomId: string
  /** Why the viewer has lost the room. Absent if they left it themselves. */
  notice?: { title: string; body: string }
}

export type BackgroundFailure =
  /** The viewer has joined a room, but its content could not be fetched. */
  | { code: "roomNotFetched" }
  /** The service has refused a comment, because comments were turned off meanwhile. */
  | { code: "commentsDisabled" }
  /** The service has refused an edit that was waiting for the network. */
  | { code: "editRefused"; reason: unknown }

type Listener<Name extends keyof SessionEvents> = (...args: SessionEvents[Name]) => void

/** All operations on the service and the local records. The client uses a single instance. */
export class Api extends ApiMethods {
  private static instance?: Api

  readonly emitter = new EventEmitter<SessionEvents>()
  /** The queue in which sessions are started and ended, so that these steps never overlap. */
  readonly sessionQueue = new ActionQueue()
  /** The address of the service. It can only be set once. */
  baseURL?: string
  /** The viewer. */
  currentUser?: User
  encryptionSalt?: string
  /** The stored rooms are up to date. */
  synced = false
  /** The history that was requested last is stored. */
  messagesSynced = false
  /** The request for that history. The user may leave a chat before its own has arrived. */
  newestHistory?: Promise<unknown>
  discoverySynced = false
  /** Push messages are turned on for this device. */
  subscribed = false
  appReady = false
  /** Ids of the messages that the send pipeline is working on. */
  sending = new Set<string>()
  /** Ids of the rooms that the viewer is leaving or closing on this device. */
  readonly leaving = new Set<string>()
  /** Set by the chat, see `setShownChat`. Its new messages cause no notification. */
  shownChat?: ShownChat
  /** How often the websocket was reopened since it was last connected. */
  reconnectCounter = 0
  minuteInAppTimer: ReturnType<typeof setTimeout> | -1 = -1
  /** Waits until the messages are synchronised, to tell the service which topic is open. */
  syncSubscriber?: Subscription

  constructor(
    http: HttpClient,
    /** Functions that cancel the upload of a local file, by the path of the file. */
    readonly uploads = new Map<string, () => void>(),
    /** Callbacks for the progress of the upload of a local file, by the path of the file. */
    readonly progress = new Map<string, (percent: number) => void>(),
    /** Absent without a session, and for guests. */
    public socket?: SocketClient,
    /** Absent without a session. */
    public database?: DatabaseClient,
    readonly networkProgress = new NetworkProgressClient(),
    /** Renames the notification channel when the language changes. */
    public localizationSubscription?: Subscription,
  ) {
    super(http)
    http.validateStatus = (status) => this.validateStatus(status)
  }

  static getInstance(): Api {
    Api.instance ??= new Api(new HttpClient()).setBaseURL(API_ENDPOINT)
    return Api.instance
  }

  /** Returns an `Api` without records that cancels all requests, for callers whose account has closed. */
  withoutSession(): Api {
    const http = new HttpClient()
    http.close()
    const api = new Api(http)
    api.closedDatabase = this.closedDatabase
    return api
  }

  get call(): HttpClient {
    return this.http
  }

  get callSocket(): SocketClient | undefined {
    return this.socket
  }

  /**
   * The records of the account. Read this property before an `await`: afterwards another account
   * may be signed in. When the session has ended, the database is empty and ignores writes.
   */
  get db(): DatabaseClient {
    const database = this.database ?? this.closedDatabase
    if (!database) throw new Error("Api::db - there was no session yet")
    return database
  }
  /** The database of the last session. */
  closedDatabase?: DatabaseClient

  get authenticated(): boolean {
    return this.currentUser?.isValid() ?? false
  }

  /** The viewer is signed in and has a name. */
  get authorized(): boolean {
    return this.authenticated && Boolean(this.currentUser?.name)
  }

  /** The key for the account's database. Those for cached media are derived from it. */
  get databaseKey(): Uint8Array | undefined {
    return this.encryptionSalt === undefined ? undefined : deriveDatabaseKey(this.encryptionSalt)
  }

  validateStatus(status: number): boolean {
    if (status >= 500) this.emitter.emit("onErrorHandling", String(status))
    if (status === 401) checkAccess(this)
    return status >= 200 && status < 300
  }

  setBaseURL(url: string): this {
    if (this.baseURL && this.baseURL !== url) {
      throw new Error("Api::baseURL - URL is already applied")
    }
    this.baseURL = url
    this.http.baseURL = url
    return this
  }

  /** The address contains the user's credentials. Never log it. */
  getSocketBaseURL(token?: string): string {
    if (!this.baseURL) throw new Error("Api::getSocketUrl - baseURL is not applied")
    const address = `${this.baseURL.replace(/^http/, "ws")}/ws`
    if (!token) return address
    const [, login = "", password = ""] = /^([^:]*):?(.*)$/s.exec(atob(token)) ?? []
    return `${address}?login=${encodeURIComponent(login)}&password=${encodeURIComponent(password)}`
  }

  onAuthenticated(listener: Listener<"onAuthenticated">): Subscription {
    return this.emitter.addListener("onAuthenticated", listener)
  }

  onSynced(listener: Listener<"onSynced">): Subscription {
    return this.emitter.addListener("onSynced", listener)
  }

  onAppReady(listener: Listener<"onAppReady">): Subscription {
    return this.emitter.addListener("onAppReady", listener)
  }

  onMessagesSynced(listener: Listener<"onMessagesSynced">): Subscription {
    return this.emitter.addListener("onMessagesSynced", listener)
  }

  onErrorHandling(listener: Listener<"onErrorHandling">): Subscription {
    return this.emitter.addListener("onErrorHandling", listener)
  }

  onNotificationSubscribed(listener: Listener<"onNotificationSubscribed">): Subscription {
    return this.emitter.addListener("onNotificationSubscribed", listener)
  }

  onAccessRefused(listener: Listener<"onAccessRefused">): Subscription {
    return this.emitter.addListener("onAccessRefused", listener)
  }

  onStorageFailure(listener: Listener<"onStorageFailure">): Subscription {
    return this.emitter.addListener("onStorageFailure", listener)
  }
}
