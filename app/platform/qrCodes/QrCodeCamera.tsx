import { useEffect, useRef } from "react"
import type { StyleProp, ViewStyle } from "react-native"
import { unstable_createElement } from "react-native-web"
import { readQrCode } from "./readQrCode"

export type QrCodeCameraProps = {
  /** Called once, with the text of the first QR code that the camera sees. */
  onRead: (text: string) => void
  /** The camera can't be used. `isRefused` if the user or the browser doesn't allow it. */
  onError: (isRefused: boolean) => void
  style?: StyleProp<ViewStyle>
}

/** Shows the picture of the phone's back camera. The camera is only on while this is mounted. */
export const QrCodeCamera = ({ onRead, onError, style }: QrCodeCameraProps) => {
  const video = useRef<HTMLVideoElement>(null)
  const handlers = useRef({ onRead, onError })
  handlers.current = { onRead, onError }

  useEffect(() => {
    let isShown = true
    let stop = () => {}
    const start = async () => {
      const stream = await openCamera()
      const player = video.current
      const close = () => {
        for (const track of stream.getTracks()) track.stop()
      }
      if (!isShown || !player) return close()
      const stopReading = readQrCode(player, (text) => handlers.current.onRead(text))
      stop = () => {
        stopReading()
        close()
      }
      player.srcObject = stream
      await player.play()
    }
    start().catch((error: Error) => {
      if (isShown) handlers.current.onError(error.name === "NotAllowedError")
    })
    return () => {
      isShown = false
      stop()
    }
  }, [])

  return unstable_createElement("video", {
    ref: video,
    muted: true,
    playsInline: true,
    style: [{ display: "block", objectFit: "cover" }, style],
  })
}

/** By default, browsers choose a resolution that is too low to read small codes. */
const openCamera = (): Promise<MediaStream> =>
  navigator.mediaDevices.getUserMedia({
    video: { facingMode: "environment", width: { ideal: 1280 }, height: { ideal: 720 } },
  })
