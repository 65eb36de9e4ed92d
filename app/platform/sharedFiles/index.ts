export { deleteSharedFiles, keepSharedFile, takeSharedFile } from "./sharedFiles"
export { readSharePayload, type SharedItem, writeSharePayload } from "./sharePayload"
