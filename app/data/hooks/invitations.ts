import { readAllHook, readHook } from "./readHook"

export const useGetInvitation = readHook("getInvitation", ["Invitation", "id"])

export const useGetInvitations = readAllHook("getInvitations")
