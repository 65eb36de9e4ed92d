import { readHook } from "./readHook"

// The copies on this device. What a file is called is part of the message that contains it.

export const useGetAttachment = readHook("getAttachment")
export const useGetAttachments = readHook("getAttachments")
