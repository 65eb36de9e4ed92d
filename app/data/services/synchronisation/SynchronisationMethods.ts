import type { DatabaseClient, SocketFrame } from "@/data/protocol"
import {
  isHIX,
  isYulp,
  STORAGE_KEY_PUSH,
  Storage,
  safeJSONParse,
  sleep,
  UserType,
} from "@/foundation"
import { ignoreUnreachable, reporting } from "@/platform/analytics"
import { getAppState } from "@/platform/appState"
import { isIOS } from "@/platform/device"
import { isConnected } from "@/platform/network"
import type { Api } from "../Api"
import { tellAgain } from "../messages/reading"
import { sendUntold } from "../sending/sendUntold"
import { resumeSending } from "../sending/waitingMessages"
import { applyFrame } from "../session/applyFrame"
import { checkAccess } from "../session/checkAccess"
import { syncOtherTopics } from "./otherTopics"

const SECOND = 1000
const QUICK_REOPENINGS = 3
const REOPEN_AFTER = 50

/** Keeps the local records up to date. */
export class SynchronisationMethods {
  onSocketConnect(this: Api): void {
    this.reconnectCounter = 0
    setSynced(this, false)
    this.sync()
    this.updateStuckMessages()
    sendUntold(this)
  }

  /**
   * Opens the websocket again a few times without a delay. After that, the socket itself tries
   * again with increasing delays.
   */
  onSocketDisconnect(this: Api): void {
    // Later attempts to connect may fail while requests keep the records up to date.
    if (this.reconnectCounter === 0 || !isConnected()) setSynced(this, false)
    if (getAppState() !== "active") return
    if (this.reconnectCounter >= QUICK_REOPENINGS) {
      // Some networks block websockets but allow requests.
      resumeSending(this)
      sendUntold(this)
      syncWithoutSocket(this).catch((error) => {
        ignoreUnreachable("synchronise without a websocket")(error)
        setSynced(this, false)
      })
      return void checkAccess(this)
    }
    this.reconnectCounter += 1
    setTimeout(() => this.socket?.open(), REOPEN_AFTER)
  }

  /** `data` is the text of a frame. */
  receiveEvent(this: Api, message: { data: string }): void {
    const received = safeJSONParse<SocketFrame>(message.data)
    if (typeof received !== "object" || received === null) return
    const { data, ...frame } = received
    this.networkProgress.finish(data, frame)
    applyFrame(this, data, frame)
  }

  /** Synchronises all records. Never rejects. */
  async sync(this: Api): Promise<void> {
    if (!this.authenticated) return
    if (!(await syncRooms(this))) return
    setSynced(this, true)
    tellAgain(this)
    // If this fails, the screens show the stored records.
    await syncOthers(this).catch(ignoreUnreachable("synchronise"))
  }

  /**
   * Registers this device for push messages. If this fails, call it again without a token to repeat
   * it.
   */
  async subscribeNotifications(this: Api, given?: string): Promise<void> {
    const token =
      given ??
      (await Storage.getItem(STORAGE_KEY_PUSH).catch(
        reporting("read the address for push messages"),
      ))
    this.subscribed = Boolean(token) && (await register(this, token as string))
    const remembering = this.subscribed
      ? Storage.removeItem(STORAGE_KEY_PUSH)
      : given && Storage.setItem(STORAGE_KEY_PUSH, given)
    await Promise.resolve(remembering).catch(reporting("store the address for push messages"))
    this.emitter.emit("onNotificationSubscribed", this.subscribed)
  }
}

const register = (api: Api, token: string): Promise<boolean> =>
  api.http
    .subscribeNotifications(token, isIOS ? "IOS" : "ANDROID")
    .then(() => true)
    .catch((error) => {
      ignoreUnreachable("register for push messages")(error)
      return false
    })

/**
 * Repeats the request until the rooms are synchronised. Resolves with false if the connection was
 * lost: everything is then synchronised again over the next one.
 */
const syncRooms = async (api: Api): Promise<boolean> => {
  const { socket } = api
  const opened = socket?.lastOpened
  const isLost = () => !socket?.connected || socket.lastOpened !== opened
  for (let wait = SECOND; ; wait = Math.min(2 * wait, 60 * SECOND)) {
    try {
      await api.syncRooms()
      return !isLost()
    } catch (error) {
      ignoreUnreachable("synchronise the rooms")(error)
      await sleep(wait)
      if (isLost()) return false
    }
  }
}

/**
 * Without a websocket there are no events, so this fetches the changes each time that the websocket
 * could not be opened again. While the service doesn't answer, it gets no further requests.
 */
const syncWithoutSocket = async (api: Api): Promise<void> => {
  const { db } = api
  if (!isConnected() || unanswered.has(db)) return
  unanswered.add(db)
  await api.syncRooms().finally(() => unanswered.delete(db))
  if (!db.connected || api.socket?.connected) return
  setSynced(api, true)
  await syncOthers(api)
}

/** The accounts whose rooms are being synchronised without a websocket. */
const unanswered = new WeakSet<DatabaseClient>()

const setSynced = (api: Api, synced: boolean): void => {
  if (!synced && !api.synced) return
  api.synced = synced
  api.emitter.emit("onSynced", synced)
}

/** Synchronises everything that depends on the rooms. */
const syncOthers = async (api: Api): Promise<void> => {
  await Promise.all([
    api.syncProfile().catch(ignoreUnreachable("fetch the profile")),
    api.syncNotificationsPreferences(),
    api.syncBlockedUsers(),
    api.syncRoomChat().catch(ignoreUnreachable("fetch the open chat")),
    api.checkReactions(),
    api.syncInvitations().catch(ignoreUnreachable("fetch the invitations")),
    api.syncAccountOwners().catch(ignoreUnreachable("fetch the owners of the accounts")),
    !isHIX && api.syncAppointments().catch(ignoreUnreachable("fetch the appointments")),
    isYulp && syncMedicalRecords(api).catch(ignoreUnreachable("fetch the medical records")),
  ])
  await api.processDirectRooms()
  await syncOtherTopics(api)
}

const syncMedicalRecords = (api: Api): Promise<unknown> =>
  Promise.all([
    api.syncSuggestedMessages(),
    api.currentUser?.type === UserType.DOCTOR && api.syncPatients(),
  ])
