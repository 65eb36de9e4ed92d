export {
  deleteOldSharedFiles,
  deleteSharedFiles,
  findSharedFile,
  keepSharedFile,
} from "./sharedFiles"
export { readSharePayload, type SharedItem, writeSharePayload } from "./sharePayload"
