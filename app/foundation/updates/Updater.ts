import { ignoreUnreachable } from "@/platform/analytics"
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
import { describeUpdate, isSafeAddress, type PublishedVersion } from "./describeUpdate"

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
  /** Another address for installing it. */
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
    lookForUpdate().catch(ignoreUnreachable("look for a new version"))
    const [newest, ignoredVersion] = await Promise.all([
      fetchPublished(),
      Storage.getItem(STORAGE_KEY_UPDATE_IGNORE_VERSION),
    ])
    const state = getUpdateState()
    const updateAvailable = describeUpdate(newest, {
      runningVersion,
      ignoredVersion,
      isDownloaded: state === "ready",
    })
    return { ...defaultUpdateInfo, syncing: state === "fetching", updateAvailable }
  },

  onSyncing: (listener: () => void): Subscription => onUpdateStateChange(listener),

  sync: restart,

  update: (link: string): boolean => isSafeAddress(link) && openAddress(link),

  setIgnoredVersion: (version: string): Promise<void> =>
    Storage.setItem(STORAGE_KEY_UPDATE_IGNORE_VERSION, version),
}

/** Kept for times without a connection. */
let published: PublishedVersion = {}

const fetchPublished = async (): Promise<PublishedVersion> => {
  const path = `${API_ENDPOINT}/public/version/${isIOS ? "ios" : "android"}`
  const reply = await new Http()
    .get<PublishedVersion>(path)
    .catch(ignoreUnreachable("fetch the newest version"))
  published = reply?.data ?? published
  return published
}
