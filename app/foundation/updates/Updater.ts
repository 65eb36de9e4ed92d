import { isIOS } from "@/platform/device"
import type { Subscription } from "@/platform/events"
import { Http } from "@/platform/http"
import { openAddress } from "@/platform/links"
import {
  getUpdateState,
  lookForUpdate,
  onUpdateStateChange,
  restart,
  runningVersion,
} from "@/platform/updates"
import { API_ENDPOINT } from "../configuration"
import { STORAGE_KEY_UPDATE_IGNORE_VERSION, Storage } from "../storage"

export type UpdateInfo = {
  /** The running version and its release notes. */
  version: string
  description: string
  /** A new version is being downloaded. */
  syncing: boolean
  updateAvailable?: AvailableUpdate
}

export type AvailableUpdate = {
  version: string
  description: string
  /** The client can't be used any more without this update. */
  mandatory: boolean
  /** The address for installing it, when `source` is "server". */
  url?: string
  alternativeUrl?: string
  /** "code": the update is already downloaded and only needs a restart. */
  source: "server" | "code"
  /** The user has declined this version. */
  ignored: boolean
}

const defaultUpdateInfo: UpdateInfo = { version: runningVersion, description: "", syncing: false }

/** Reports newer versions of the client and installs them. */
export const Updater = {
  defaultUpdateInfo,

  async getInfo(): Promise<UpdateInfo> {
    lookForUpdate().catch(() => {})
    const state = getUpdateState()
    const info = { ...defaultUpdateInfo, syncing: state === "fetching" }
    return state === "ready" ? { ...info, updateAvailable: await describeUpdate() } : info
  },

  onSyncing: (listener: () => void): Subscription => onUpdateStateChange(listener),

  sync: restart,

  update: openAddress,

  setIgnoredVersion: (version: string): Promise<void> =>
    Storage.setItem(STORAGE_KEY_UPDATE_IGNORE_VERSION, version),
}

const describeUpdate = async (): Promise<AvailableUpdate> => {
  const { version, description, mandatory } = await fetchPublished()
  const ignored = await Storage.getItem(STORAGE_KEY_UPDATE_IGNORE_VERSION)
  return { version, description, mandatory, source: "code", ignored: ignored === version }
}

const fetchPublished = async () => {
  const path = `${API_ENDPOINT}/public/version/${isIOS ? "ios" : "android"}`
  const reply = await new Http().get<Partial<AvailableUpdate>>(path).catch(() => undefined)
  const { version = runningVersion, description = "", mandatory = false } = reply?.data ?? {}
  return { version, description, mandatory }
}
