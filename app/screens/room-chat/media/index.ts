export { RoomMessageAttachmentsEditScreen } from "./pick/RoomMessageAttachmentsEditScreen"
export { RoomMessageAttachmentsPickScreen } from "./pick/RoomMessageAttachmentsPickScreen"
export { RoomSharedMediaScreen } from "./shared/RoomSharedMediaScreen"
export { MediaViewerScreen } from "./viewer/MediaViewerScreen"
