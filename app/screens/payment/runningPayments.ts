import { useSyncExternalStore } from "react"
import { EventEmitter } from "@/platform/events"
import type { Purchase } from "./purchase"

/**
 * What is being paid for at the moment. It is kept outside the sheet, so that neither a second tap nor
 * closing and opening the sheet can pay twice.
 */
const running = new Set<string>()
const changes = new EventEmitter<{ change: [] }>()

/** The same for every sheet in which the user pays for the same thing. */
export const nameOf = ({ paymentType, room, message, order, invite }: Purchase): string =>
  [paymentType, room.id, message?.id, order?.orderId, invite?.id].join()

/** Returns false if this is already being paid for. */
export const startPayment = (name: string): boolean => {
  if (running.has(name)) return false
  running.add(name)
  changes.emit("change")
  return true
}

export const endPayment = (name: string): void => {
  running.delete(name)
  changes.emit("change")
}

export const useIsPaying = (name: string): boolean =>
  useSyncExternalStore(
    (listener) => changes.addListener("change", listener).remove,
    () => running.has(name),
  )
