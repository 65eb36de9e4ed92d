import { useSyncExternalStore } from "react"
import { EventEmitter } from "@/platform/events"
import type { Purchase } from "./purchase"

/**
 * The keys of the payments that are being made. They are kept outside the sheet, so that the user
 * can't pay twice by closing and opening it.
 */
const running = new Set<string>()
const changes = new EventEmitter<{ change: [] }>()

/** Two payments for the same thing have the same key. */
export const keyOf = ({ paymentType, room, message, order, invite }: Purchase): string =>
  [paymentType, room.id, message?.id, order?.orderId, invite?.id].join()

/** Returns false if the same thing is already being paid for. */
export const startPayment = (key: string): boolean => {
  if (running.has(key)) return false
  running.add(key)
  changes.emit("change")
  return true
}

export const endPayment = (key: string): void => {
  running.delete(key)
  changes.emit("change")
}

export const useIsPaying = (key = ""): boolean =>
  useSyncExternalStore(
    (listener) => changes.addListener("change", listener).remove,
    () => running.has(key),
  )
