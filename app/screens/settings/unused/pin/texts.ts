/*
 * Holds the titles of both rounds and the message for differing PINs.
 */
import { text } from "@/foundation"

export const texts = {
  setPin: text("auth.pin.setPinHeadline", "Set your PIN"),
  reenterPin: text("auth.pin.reenterPinHeadline", "Re-enter your PIN"),
  mismatch: text("auth.pin.pinMismatchText", "Does not match"),
}
