import { useEffect, useMemo, useRef, useState } from "react"
import { CompressionLevel, failureAlert } from "@/foundation"
import { VoiceRecorder } from "@/platform/media"
import { holdUnsavedWork, useUnsavedWork } from "@/platform/updates"
import { useApi } from "./useApi"
import { useForceUpdate } from "./useForceUpdate"
import { useLatest } from "./useLatest"
import { useStopwatch } from "./useStopwatch"

const FILE_NAME = "voiceMessage"

type RecordOptions = {
  /** The countdown before the recording, in seconds. */
  delay?: number
  /** In seconds. */
  limit?: number
  /** Called when the limit is reached. */
  onFinish?: () => void
}

/** Records a voice message and uploads it. Each step resolves when the device has completed it. */
export const useRecord = ({ delay, limit, onFinish }: RecordOptions = {}) => {
  const { elapsed, start, stop, reset } = useStopwatch({ limit, onFinish })
  const [isUploading, setIsUploading] = useState(false)
  const currentRecorder = useRef<VoiceRecorder>(undefined)
  const redraw = useForceUpdate()
  const uploadFile = useApi("uploadFile")
  const deleteFile = useApi("deleteFile")
  const latestDelay = useLatest(delay)

  const steps = useMemo(() => {
    let scheduled: ReturnType<typeof setTimeout> | undefined
    /** The file that is being uploaded. It must not be deleted yet. */
    let uploading: string | undefined

    const recorder = {
      /** Resolves with false if the recording was cancelled meanwhile. */
      prepare: async (): Promise<boolean> => {
        const previous = recorder.destroy()
        const next = new VoiceRecorder(FILE_NAME)
        currentRecorder.current = next
        await Promise.all([previous, next.prepare()])
        if (currentRecorder.current !== next) return false
        const { current: delay } = latestDelay
        if (delay) {
          scheduled = setTimeout(() => recorder.start().catch(failureAlert), delay * 1000)
        }
        redraw()
        return true
      },
      start: async (): Promise<void> => {
        currentRecorder.current?.record()
        start()
        redraw()
      },
      stop: async (): Promise<void> => {
        clearTimeout(scheduled)
        await currentRecorder.current?.stop()
        stop()
        redraw()
      },
      destroy: async (): Promise<void> => {
        clearTimeout(scheduled)
        const previous = currentRecorder.current
        currentRecorder.current = undefined
        previous?.destroy()
        reset()
        if (previous?.path !== uploading) await deleteFile(previous?.path)
        redraw()
      },
      /** Resolves with the public address of the recording. */
      upload: async (): Promise<string> => {
        setIsUploading(true)
        const release = holdUnsavedWork()
        // The recording is sent even if the screen is closed before the file is complete.
        const recording = currentRecorder.current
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
          release()
          setIsUploading(false)
        }
      },
    }
    return recorder
  }, [latestDelay, start, stop, reset, redraw, uploadFile, deleteFile])

  useEffect(() => () => void steps.destroy(), [steps])

  const { state, path } = currentRecorder.current ?? {}
  useUnsavedWork(state === "recording" || Boolean(path))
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
