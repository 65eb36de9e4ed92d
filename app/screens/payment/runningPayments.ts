import { useSyncExternalStore } from "react"
import { PaymentType } from "@/foundation"
import { EventEmitter } from "@/platform/events"
import type { PaidType } from "./paymentTypes"
import type { Purchase } from "./purchase"

/**
 * The keys of the payments that are being made. They are kept outside the sheet, so that the user
 * can't pay twice by closing and opening it.
 */
const running = new Set<string>()
const changes = new EventEmitter<{ change: [] }>()

/** Two payments of a user for the same thing have the same key. */
export const keyOf = (purchase: Purchase): string => {
  const { payerId, paymentType, room } = purchase
  return [payerId, paymentType, room.id, SUBJECTS[paymentType]?.(purchase)].join()
}

/** The id of what is paid for. Undefined if it is the room itself. */
const SUBJECTS: Record<PaidType, ((purchase: Purchase) => string | undefined) | undefined> = {
  [PaymentType.Donate]: undefined,
  [PaymentType.Subscription]: undefined,
  [PaymentType.PaidLike]: ({ message }) => message?.id,
  [PaymentType.PayPerPost]: ({ message }) => message?.id,
  // Not the order, because the user can confirm another one during the payment.
  [PaymentType.Product]: ({ message }) => message?.content?.productId,
  [PaymentType.AppointmentInvite]: ({ invite }) => invite?.id,
}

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
