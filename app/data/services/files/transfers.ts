import type { CompressionLevel } from "@/foundation"
import type { Subscription } from "@/platform/events"

export const FileState = { UPLOADING: 0, DOWNLOADING: 1 } as const
export type FileState = (typeof FileState)[keyof typeof FileState]

/** A running upload or download. */
export type Transfer = {
  cancelToken: () => void
  /** To the progress that the caller wants to hear of. */
  subscription?: Subscription
  state: FileState
}

/** A file and the name people know it by. */
export type NamedFile = { url?: string; name?: string | null }

/** Where the service takes in a file. */
export type UploadSlot = {
  /** Under which everybody will find it. */
  url: string
  contentType: string
  preSignedUrl: string
}

/** Hears of one transfer. Who joins one that runs already hears of its progress alone. */
type Hearing<Received> = {
  /** Percentages; 0 and 1 stand for its steps before and after. */
  onProgress?: (percent: number) => void
  onSuccess?: (result: Received) => void
  /** `attempt` counts from 0 for each address; absent when the transfer was cancelled. */
  onError?: (error: Error, attempt?: number) => void
}

export type UploadSettings = {
  /** For files that the service may archive some time. */
  temp?: boolean
  /** Keep a copy on this device; only an encrypted one is kept. */
  isCache?: boolean
  isEncrypt?: boolean
  /** Of a picture, between 0 and 1. 0 leaves it to the level, as with `maxWidth`. */
  quality?: number
  maxWidth?: number
  compressionLevel?: CompressionLevel
  /** Make a still of a video. */
  isThumbnail?: boolean
}

export type UploadOptions = UploadSettings &
  Partial<UploadSlot> &
  Hearing<Uploaded> & {
    /** The file on this device. */
    path?: string
    name?: string | null
    /** Gets the path of the copy that is made ready. */
    onBegin?: (path: string) => void
    onChangeCompressingState?: (isCompressing: boolean) => void
  }

export type Uploaded = {
  /** The still of a video: whoever gets it deletes it. */
  stillPath?: string
  /** Of the encrypted copy; absent where none is kept. */
  signature?: string
}

export type DownloadOptions = Hearing<CachedFile> & {
  file: NamedFile
  isCache?: boolean
  isEncrypt?: boolean
  /** Fetch it although it is here. */
  isRewrite?: boolean
  onBegin?: () => void
}

export type CachedFile = {
  path: string
  /** Absent when the file is not encrypted. */
  signature?: string
}
