import { useEffect, useMemo, useRef, useState } from "react"
import { CompressionLevel, errorAlert } from "@/foundation"
import { VoiceRecorder } from "@/platform/media"
import { useApi } from "./useApi"
import { useForceUpdate } from "./useForceUpdate"
import { useLatest } from "./useLatest"
import { useStopwatch } from "./useStopwatch"

const FILE_NAME = "voiceMessage"

type RecordOptions = {
  /** Seconds between the preparation and the recording. */
  delay?: number
  /** In seconds. */
  limit?: number
  /** Called at the limit. */
  onFinish?: () => void
}

/** Records a voice message and uploads it. Each step ends when the device has done it. */
export const useRecord = ({ delay, limit, onFinish }: RecordOptions = {}) => {
  const { elapsed, start, stop, reset } = useStopwatch({ limit, onFinish })
  const [isUploading, setIsUploading] = useState(false)
  const held = useRef<VoiceRecorder>(undefined)
  const redraw = useForceUpdate()
  const uploadFile = useApi("uploadFile")
  const deleteFile = useApi("deleteFile")
  const latestDelay = useLatest(delay)

  const steps = useMemo(() => {
    let scheduled: ReturnType<typeof setTimeout> | undefined
    /** The file that the upload still reads. */
    let uploading: string | undefined

    const recorder = {
      /** False when it was given up meanwhile. */
      prepare: async (): Promise<boolean> => {
        const dropped = recorder.destroy()
        const next = new VoiceRecorder(FILE_NAME)
        held.current = next
        await Promise.all([dropped, next.prepare()])
        if (held.current !== next) return false
        const { current: delay } = latestDelay
        if (delay) {
          const fail = ({ message }: Error) => errorAlert({ body: message })
          scheduled = setTimeout(() => recorder.start().catch(fail), delay * 1000)
        }
        redraw()
        return true
      },
      start: async (): Promise<void> => {
        held.current?.record()
        start()
        redraw()
      },
      stop: async (): Promise<void> => {
        clearTimeout(scheduled)
        await held.current?.stop()
        stop()
        redraw()
      },
      destroy: async (): Promise<void> => {
        clearTimeout(scheduled)
        const dropped = held.current
        held.current = undefined
        dropped?.destroy()
        reset()
        if (dropped?.path !== uploading) await deleteFile(dropped?.path)
        redraw()
      },
      /** Gives the address under which everybody finds the recording. */
      upload: async (): Promise<string> => {
        setIsUploading(true)
        // The screen may close before the recording is whole; it is sent all the same.
        const recording = held.current
        try {
          await recorder.stop()
          const path = recording?.path
          if (!path) throw new Error("Can't find a path to record")
          uploading = path
          const file = { url: path, name: `${FILE_NAME}.${path.split(".").at(-1)}` }
          const { RAW: compressionLevel } = CompressionLevel
          const { url } = await uploadFile({ file, compressionLevel, temp: true })
          await deleteFile(path)
          return url
        } finally {
          uploading = undefined
          setIsUploading(false)
        }
      },
    }
    return recorder
  }, [latestDelay, start, stop, reset, redraw, uploadFile, deleteFile])

  useEffect(() => () => void steps.destroy(), [steps])

  const { state, path } = held.current ?? {}
  return {
    ...steps,
    elapsed,
    isUploading,
    path,
    canRecord: state === "prepared",
    canPrepare: state === "new",
    isPrepared: state === "prepared" || state === "recording",
    isRecording: state === "recording",
    isStopped: Boolean(path) && state === "destroyed",
  }
}
