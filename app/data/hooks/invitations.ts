/*
 * Binds two invitation reads to live data; one takes an argument.
 */
import { readAllHook, readHook } from "./readHook"

export const useGetInvitation = readHook("getInvitation")

export const useGetInvitations = readAllHook("getInvitations")
