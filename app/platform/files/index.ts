/**
 * Files in the browser's private storage. Their paths, such as "/cache/…/photo.jpg", are only valid
 * inside the client. To show a file, get an address for it with `useFileAddress` or
 * `borrowAddress`.
 */
export { borrowAddress, type Loan } from "./addresses"
export { type Cancellable, cancellable } from "./Cancellable"
export { createFile, type FileWriter } from "./FileWriter"
export { deleteFile, fileExists, isMissing, listFolder, moveFile, readFileSize } from "./files"
export { keepInMemory, keepUnwritten } from "./locate"
export { isLocalFile, mediaDirectory } from "./paths"
export { keepPickedFilesIn, makePickedPath } from "./picked"
export { readFile } from "./readFile"
export { openSyncFile, type SyncFile } from "./SyncFile"
export { deleteLeftovers, deleteTemporaryFiles, makeTemporaryPath } from "./temporary"
export { downloadFile, type OnProgress, uploadFile } from "./transfer"
export { useFileAddress } from "./useFileAddress"
export { copyFile, writeFile } from "./writeFile"
