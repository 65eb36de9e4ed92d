import { readHook } from "./readHook"

export const useGetAttachment = readHook("getAttachment")

/** The attachments of a topic, of a room, or with the given addresses. */
export const useGetAttachments = readHook("getAttachments")
