export { deleteOldSharedFiles, findSharedFile, keepSharedFile } from "./sharedFiles"
export { readSharePayload, type SharedItem, writeSharePayload } from "./sharePayload"
