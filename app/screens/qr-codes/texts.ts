/*
 * Pairs keys with English wording for the two sides of a QR code, scanning one and showing one to
 * others.
 */
import { text } from "@/foundation"

export const texts = {
  scannerTitle: text("qrcode.scanner.headline", "Scan QR Code"),
  scannerDescription: text(
    "qrcode.scanner.description",
    "Scan a QR Code to teleport to the desired place in the app",
  ),
  viewerTitle: text("qrcode.viewer.headline", "Share QR Code"),
  viewerDescription: text(
    "qrcode.viewer.description",
    "Invite people to your community using this QR Code",
  ),
}
