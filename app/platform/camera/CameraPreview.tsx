import { useEffect, useRef } from "react"
import type { StyleProp, ViewStyle } from "react-native"
import { unstable_createElement } from "react-native-web"

/**
 * What the camera sees, for as long as it is drawn. It asks nobody for the permission: without one
 * it stays empty.
 */
export const CameraPreview = ({ style }: { style?: StyleProp<ViewStyle> }) => {
  const video = useRef<HTMLVideoElement>(null)
  useEffect(() => {
    let isShown = true
    let stream: MediaStream | undefined
    const stop = () => {
      for (const track of stream?.getTracks() ?? []) track.stop()
    }
    const start = async () => {
      if (!(await isAllowed())) return
      stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: "environment" } })
      if (!isShown) stop()
      else if (video.current) video.current.srcObject = stream
    }
    // Another application may hold it.
    start().catch(() => {})
    return () => {
      isShown = false
      stop()
    }
  }, [])
  return unstable_createElement("video", {
    ref: video,
    autoPlay: true,
    muted: true,
    playsInline: true,
    style: [{ objectFit: "cover" }, style],
  })
}

/** Not every browser tells. */
const isAllowed = async (): Promise<boolean> => {
  const { state } = await navigator.permissions.query({ name: "camera" as PermissionName })
  return state === "granted"
}
