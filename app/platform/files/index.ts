/** Stands above everything the client may lose: it can be fetched or made again. */
export declare const cacheDirectory: string

export declare function fileExists(path: string): Promise<boolean>
/** With all folders above it. */
export declare function makeFolder(path: string): Promise<void>
/** The names in it; none where there is no such folder. */
export declare function listFolder(path: string): Promise<string[]>
/** Makes the folders it needs and replaces a file that is there, as every operation that writes. */
export declare function copyFile(from: string, to: string): Promise<void>
export declare function moveFile(from: string, to: string): Promise<void>
/** A file, or a folder with everything in it. What isn't there counts as deleted. */
export declare function deleteFile(path: string): Promise<void>
/** In bytes. */
export declare function getFileSize(path: string): Promise<number>
/** Its bytes stay on the disk until they are read. */
export declare function readFile(path: string): Promise<File>
export declare function writeFile(path: string, content: Blob): Promise<void>
export declare function writeBase64(path: string, base64: string): Promise<void>
/** A new file without a name for its user to give: it lies under a path of its own until deleted. */
export declare function makeTemporaryPath(name: string): string

/** Can be stopped; it then fails with the message "canceled". */
export interface Cancellable<Result> extends Promise<Result> {
  cancel: () => void
}

/** Gets whole percentages, about ten times over a transfer. */
export type OnProgress = (percent: number) => void

/** PUTs a file. Ends with the reply, whatever its status. */
export declare function uploadFile(upload: {
  path: string
  url: string
  headers?: Record<string, string>
  onProgress?: OnProgress
}): Cancellable<{ status: number; data: string }>

/** The file appears at `path` once it is complete. A status other than 200 fails. */
export declare function downloadFile(download: {
  url: string
  path: string
  onProgress?: OnProgress
}): Cancellable<void>

/**
 * The address under which a view can draw a file: that of a local one is made for it and ends with
 * the view, any other is handed on. Absent until it is known.
 */
export declare function useFileAddress(address?: string | null): string | undefined
