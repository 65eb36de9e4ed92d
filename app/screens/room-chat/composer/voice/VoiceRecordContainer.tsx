import { useEffect, useMemo, useRef, useState } from "react"
import { useLatest, useRecord } from "@/data/hooks"
import { errorAlert, failureMessage, hapticTrigger } from "@/foundation"
import { Permission, PermissionType } from "@/foundation/permission"
import { isLongEnough } from "./gesture"
import { VoiceCancelled } from "./VoiceCancelled"
import { VoiceRecord } from "./VoiceRecord"

/** In seconds: a shorter touch records nothing; a longer message ends by itself. */
const DELAY = 0.5
const LIMIT = 300

/** Milliseconds. */
const CANCEL_SHOWN = 1500

/** Records a voice message and uploads it. */
export const VoiceRecordContainer = (props: VoiceRecordContainerProps) => {
  const latestProps = useLatest(props)
  const recorder = useRecord({ delay: DELAY, limit: LIMIT, onFinish: () => handlers.onFinish() })
  const latest = useLatest(recorder)
  const [isCancelled, setIsCancelled] = useState(false)
  const feedback = useRef<ReturnType<typeof setTimeout>>(undefined)

  const { giveUp, ...handlers } = useMemo(() => {
    /** Counts presses and their ends, as the microphone may be ready only after the finger is gone. */
    let turn = 0
    let isSending = false
    const attempt = async (action: () => Promise<void>) => {
      try {
        await action()
      } catch (failure) {
        errorAlert({ body: failureMessage(failure) })
      }
    }
    return {
      /** The screen closes: the microphone must not open any more. */
      giveUp: () => {
        turn++
        clearTimeout(feedback.current)
      },
      onStart: () =>
        attempt(async () => {
          const started = ++turn
          if (!(await Permission.isGranted(PermissionType.MICROPHONE))) {
            await Permission.check(PermissionType.MICROPHONE)
            return
          }
          if (started !== turn) return
          if (await latest.current.prepare()) latestProps.current.onStart?.()
        }),
      onStop: () => attempt(() => latest.current.stop()),
      onFinish: () =>
        attempt(async () => {
          // The finger may be lifted after the limit has ended the recording.
          if (isSending) return
          isSending = true
          turn++
          const { elapsed, upload, destroy } = latest.current
          try {
            if (isLongEnough(elapsed)) {
              const path = await upload()
              hapticTrigger()
              latestProps.current.onSuccess?.({ path })
            }
            // What could not be sent stays for another try.
            await destroy()
          } finally {
            isSending = false
            latestProps.current.onEnd?.()
          }
        }),
      onCancel: () =>
        attempt(async () => {
          if (isSending) return
          turn++
          setIsCancelled(true)
          feedback.current = setTimeout(() => setIsCancelled(false), CANCEL_SHOWN)
          hapticTrigger()
          latestProps.current.onEnd?.()
          await latest.current.destroy()
        }),
    }
  }, [latest, latestProps])
  useEffect(() => giveUp, [giveUp])

  if (isCancelled) return <VoiceCancelled />
  return (
    <VoiceRecord
      {...handlers}
      path={recorder.path}
      elapsed={recorder.elapsed}
      isStopped={recorder.isStopped}
      canRecord={recorder.canRecord}
      isRecording={recorder.isRecording}
      isLoading={recorder.isUploading}
    />
  )
}

export type VoiceRecordContainerProps = {
  /** The microphone is ready. */
  onStart?: () => void
  /** `path` is where everybody finds the recording. */
  onSuccess?: (recording: { path: string }) => void
  /** Whichever way it has ended. */
  onEnd?: () => void
}
