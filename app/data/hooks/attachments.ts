import { readHook } from "./readHook"

export const useGetAttachment = readHook("getAttachment", ["Attachment", "url"])

/** Those of the topic, else of the room, else those with the addresses. */
export const useGetAttachments = readHook("getAttachments")
