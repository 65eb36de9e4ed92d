import { type DatabaseClient, SocketClient } from "@/data/protocol"
import {
  EventContentType,
  EventTypes,
  noop,
  SharedStorage,
  STORAGE_KEY_AUTH,
  STORAGE_KEY_REGISTER,
  sleep,
} from "@/foundation"
import { Analytics, reporting } from "@/platform/analytics"
import { isUnreadable } from "@/platform/database"
import { deleteLeftovers, keepPickedFilesIn } from "@/platform/files"
import { TIME_TO_ANSWER, within } from "@/platform/http"
import { hasUnsavedWork } from "@/platform/updates"
import type { Api } from "../Api"
import { deleteForgotten } from "../attachments/localFiles"
import { folderOf } from "../files/mediaCache"
import { UNTOLD_UNSENT } from "../messages/situations"
import { takeNames } from "../rooms/nameDirectRooms"
import { followDeletedTopics } from "../sending/failMessage"
import { sendUntold } from "../sending/sendUntold"
import { resumeSending } from "../sending/waitingMessages"
import { forgetAppointments } from "../synchronisation/marks"
import { GUEST_TOKEN, readGuestSalt } from "./guest"
import { finishRemoval } from "./removeAccounts"
import type { Profile } from "./SessionMethods"

export type SessionOptions = {
  /** The sign-in token. The default is the stored one. */
  token?: string
  /** Without a token, start a session for a guest if nobody has signed in on this device before. */
  isGuestEnabled?: boolean
  /** Open the account even if it is open in another tab. The other tab loses it. */
  takeOver?: boolean
}

/**
 * In ms. The name of the event says 60 seconds, but its earlier statistics are based on this value.
 */
const MINUTE_IN_APP = 3600
const SALT_REQUESTS = 3

export const startSession = async (api: Api, options: SessionOptions): Promise<void> => {
  if (api.authenticated) return
  deleteLeftovers().catch(reporting("delete the temporary files of closed pages"))
  await finishRemoval(api).catch(reporting("finish a log-out"))
  const token = await findToken(api, options)
  const isGuest = token === GUEST_TOKEN
  const readSalt = isGuest ? readGuestSalt : requestSalt(api, token)
  try {
    const profile = await (isGuest ? api.getProfile("", token) : openAccount(api, token))
    const database = await openRecords(api, profile, readSalt, options)
    if (!database.getById("User", profile.id))
      await forgetAppointments(profile.id).catch(reporting("forget the appointments"))
    api.database = database
    // No `await` below: the socket handlers must be attached before it connects.
    api.database.safeSave("User", profile)
    api.currentUser = api.database.getById("User", profile.id)
    if (!api.currentUser) throw new Error("Api::initSession - the profile can't be stored")
  } catch (error) {
    api.http.setAuthorization(false)
    api.encryptionSalt = undefined
    api.database?.close().catch(reporting("close the database"))
    api.database = undefined
    throw error
  }
  resumeSending(api)
  const pickedFiles = `${folderOf(api.currentUser.id)}/picked`
  keepPickedFilesIn(pickedFiles)
  // Forms that wait for the account, here or in the tab that had it, may show files that were picked.
  if (!options.takeOver && !hasUnsavedWork())
    deleteForgotten(api.database, pickedFiles).catch(reporting("delete unused files"))
  if (!isGuest) connect(api, token)
  const people = api.database.getCollection("User")
  people.addListener((users, change) => api.syncContacts(users, change))
  people.addListener(() => takeNames(api))
  followDeletedTopics(api, api.database)
  // When one of these changes, it may have turned out that the message had reached the service.
  const changed = api.database.getCollection("Message").filtered(UNTOLD_UNSENT)
  changed.addListener(() => sendUntold(api))
  api.emitter.emit("onAuthenticated", api.currentUser, api.authorized)
  api.syncNotificationChannelName()
  api.minuteInAppTimer = setTimeout(
    () => Analytics.logEvent(EventTypes.MINUTE_IN_APP),
    MINUTE_IN_APP,
  )
}

const findToken = async (api: Api, { token, isGuestEnabled }: SessionOptions): Promise<string> => {
  const found = token || (await SharedStorage.getItem(STORAGE_KEY_AUTH))
  if (found && found !== GUEST_TOKEN) return found
  if (found) await SharedStorage.removeItem(STORAGE_KEY_AUTH)
  if (isGuestEnabled && !(await SharedStorage.getItem(STORAGE_KEY_REGISTER))) return GUEST_TOKEN
  api.cleanStorageKeys().catch(reporting("delete the values of an account"))
  throw new Error("Api::initSession - token is absent")
}

const openAccount = async (api: Api, token: string) => {
  await storeIfChanged(STORAGE_KEY_AUTH, token)
  const authorization = `Basic ${token}`
  const profile = await api.getProfile(authorization, token)
  api.http.setAuthorization(authorization)
  await storeIfChanged(STORAGE_KEY_REGISTER, true)
  api.addStoredAccount(profile.id, token).catch(reporting("remember the account"))
  return profile
}

/** Only writes changed values, so that a session can start on a device that is full. */
const storeIfChanged = async (key: string, value: string | true): Promise<void> => {
  if ((await SharedStorage.getItem(key)) !== value) await SharedStorage.setItem(key, value)
}

/**
 * Requests the salt at the same time as the profile. Returns a function that waits for the answer,
 * and tries several times, because the account's records can't be read without the salt.
 */
const requestSalt = (api: Api, token: string): (() => Promise<string>) => {
  const request = () => {
    const headers = { Authorization: `Basic ${token}` }
    return within(TIME_TO_ANSWER, api.http.getEncryptionSalt({ headers }))
  }
  let early: ReturnType<typeof request> | undefined = request()
  // If it fails, that counts when the answer is needed.
  early.catch(noop)
  return async () => {
    for (let attempt = 1; ; attempt += 1) {
      const reply = early ?? request()
      early = undefined
      try {
        return (await reply).data
      } catch (error) {
        if (attempt === SALT_REQUESTS) throw error
        await sleep(attempt * 500)
      }
    }
  }
}

/**
 * If the salt doesn't decrypt the account's database, a new database is created. The old one may
 * contain unsent messages, so the salt is first fetched again to make sure that it was right.
 */
const openRecords = async (
  api: Api,
  profile: Profile,
  readSalt: () => Promise<string>,
  { takeOver }: SessionOptions,
): Promise<DatabaseClient> => {
  const salt = await readSalt()
  api.encryptionSalt = salt
  try {
    return await api.initDatabaseClient(profile, { takeOver })
  } catch (error) {
    if (!isUnreadable(error)) throw error
    api.encryptionSalt = await readSalt()
    const setAsideUnreadable = api.encryptionSalt === salt
    return api.initDatabaseClient(profile, { takeOver, setAsideUnreadable })
  }
}

const connect = (api: Api, token: string): void => {
  const socket = new SocketClient({
    baseURL: api.getSocketBaseURL(token),
    heartbeatMessage: { data: "ping", contentType: EventContentType.KEEP_ALIVE },
    heartbeatAnswer: EventContentType.KEEP_ALIVE,
  })
  socket.addEventListener("open", () => api.onSocketConnect())
  socket.addEventListener("message", (message) => api.receiveEvent(message))
  socket.addEventListener("close", () => api.onSocketDisconnect())
  api.socket = socket
}
