import { useEffect, useMemo, useRef } from "react"
import { failureAlert } from "@/foundation"
import { VoiceRecorder } from "@/platform/media"
import { useUnsavedWork } from "@/platform/updates"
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
  /** Called if the component is unmounted during the recording. */
  onInterrupt?: (recording: Recording) => void
}

export type Recording = {
  /** The path of the file, which belongs to the caller. */
  path: string
  /** In ms. */
  duration: number
}

/** Records a voice message. Each step resolves when the device has completed it. */
export const useRecord = (options: RecordOptions = {}) => {
  const { limit, onFinish } = options
  const { elapsed, start, reset } = useStopwatch({ limit, onFinish })
  const currentRecorder = useRef<VoiceRecorder>(undefined)
  const redraw = useForceUpdate()
  const latest = useLatest({ ...options, elapsed })

  const steps = useMemo(() => {
    let scheduled: ReturnType<typeof setTimeout> | undefined
    const release = () => {
      clearTimeout(scheduled)
      const previous = currentRecorder.current
      currentRecorder.current = undefined
      reset()
      return previous
    }
    const recorder = {
      /** Resolves with false if the recording was cancelled meanwhile. */
      prepare: async (): Promise<boolean> => {
        recorder.destroy()
        const next = new VoiceRecorder(FILE_NAME)
        currentRecorder.current = next
        await next.prepare()
        if (currentRecorder.current !== next) return false
        const { delay } = latest.current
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
      /** Ends the recording. Resolves with undefined if it had not begun yet. */
      stop: async (): Promise<Recording | undefined> => {
        const duration = latest.current.elapsed
        const previous = release()
        redraw()
        await previous?.stop()
        return previous?.path ? { path: previous.path, duration } : undefined
      },
      /** Discards a running recording. */
      destroy: (): void => {
        release()?.destroy()
        redraw()
      },
    }
    return recorder
  }, [latest, start, reset, redraw])

  useEffect(
    () => () => {
      const { onInterrupt } = latest.current
      if (currentRecorder.current?.state !== "recording" || !onInterrupt) return steps.destroy()
      steps.stop().then((recording) => recording && onInterrupt(recording), failureAlert)
    },
    [steps, latest],
  )

  const { state } = currentRecorder.current ?? {}
  useUnsavedWork(state === "recording")
  return {
    ...steps,
    elapsed,
    canRecord: state === "prepared",
    canPrepare: state === "new",
    isPrepared: state === "prepared" || state === "recording",
    isRecording: state === "recording",
  }
}
