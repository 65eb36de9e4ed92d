import type { NetworkProgressClient, SocketClient } from "@/data/protocol"
import type { DatabaseClient, User } from "@/data/protocol/database"
import { EventEmitter } from "@/platform/events"
import { ApiMethods } from "./ApiMethods"

/** What the rest of the client hears of a session. */
export type SessionEvents = {
  onAuthenticated: [viewer: User | undefined, authorized: boolean]
  onSynced: [synced: boolean]
  onAppReady: [ready: boolean]
  onMessagesSynced: [synced: boolean]
  /** The HTTP status of a reply that says the service has failed. */
  onErrorHandling: [code: string]
  onNotificationSubscribed: [subscribed: boolean]
}

/** The one way to the service and to the local data. One instance lives as long as the client. */
export class Api extends ApiMethods {
  readonly emitter = new EventEmitter<SessionEvents>()
  /** Cancels the running upload of a local file, by its path. */
  readonly uploads = new Map<string, () => void>()
  /** Hears of the progress of the upload of a local file, by its path. */
  readonly progress = new Map<string, (percent: number) => void>()
  declare readonly networkProgress: NetworkProgressClient
  /** Absent without a session, and in a guest's. */
  socket?: SocketClient
  /** Absent without a session. */
  database?: DatabaseClient
  currentUser?: User
  encryptionSalt?: string
  synced = false
  messagesSynced = false
  discoverySynced = false
  subscribed = false
  appReady = false
}
