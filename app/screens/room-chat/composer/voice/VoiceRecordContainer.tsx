import { useEffect, useMemo, useRef, useState } from "react"
import { useLatest, useRecord } from "@/data/hooks"
import { failureAlert, hapticTrigger } from "@/foundation"
import { Permission, PermissionType } from "@/foundation/permission"
import { isLongEnough } from "./gesture"
import { VoiceCancelled } from "./VoiceCancelled"
import { VoiceRecord } from "./VoiceRecord"

/** In seconds. The recording starts after this delay, so that a short tap records nothing. */
const DELAY = 0.5
/** In seconds. Longer recordings end automatically and are sent. */
const LIMIT = 300

/** For how many milliseconds `VoiceCancelled` is shown. */
const CANCEL_SHOWN = 1500

/** Records a voice message and uploads it. */
export const VoiceRecordContainer = (props: VoiceRecordContainerProps) => {
  const latestProps = useLatest(props)
  const recorder = useRecord({ delay: DELAY, limit: LIMIT, onFinish: () => handlers.onFinish() })
  const latest = useLatest(recorder)
  const [isCancelled, setIsCancelled] = useState(false)
  const feedback = useRef<ReturnType<typeof setTimeout>>(undefined)

  const { giveUp, ...handlers } = useMemo(() => {
    /**
     * Changes when a recording starts or ends. The user may have lifted the finger before the
     * browser has answered whether the microphone can be used.
     */
    let attemptId = 0
    let isSending = false
    const attempt = async (action: () => Promise<void>) => {
      try {
        await action()
      } catch (failure) {
        failureAlert(failure)
      }
    }
    return {
      /** Called when the screen closes: the microphone must not be switched on any more. */
      giveUp: () => {
        attemptId++
        clearTimeout(feedback.current)
      },
      onStart: () =>
        attempt(async () => {
          const started = ++attemptId
          if (!(await Permission.isGranted(PermissionType.MICROPHONE))) {
            await Permission.check(PermissionType.MICROPHONE)
            return
          }
          if (started !== attemptId) return
          if (await latest.current.prepare()) latestProps.current.onStart?.()
        }),
      onStop: () => attempt(() => latest.current.stop()),
      onFinish: () =>
        attempt(async () => {
          // At the limit, the recording ends by itself. The user may lift the finger later.
          if (isSending) return
          isSending = true
          attemptId++
          const { elapsed, upload, destroy } = latest.current
          try {
            if (isLongEnough(elapsed)) {
              const path = await upload()
              hapticTrigger()
              latestProps.current.onSuccess?.({ path })
            }
            // If the upload fails, this line isn't reached: the user can try again.
            await destroy()
          } finally {
            isSending = false
            latestProps.current.onEnd?.()
          }
        }),
      onCancel: () =>
        attempt(async () => {
          if (isSending) return
          attemptId++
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
  /** Called when the microphone is ready. */
  onStart?: () => void
  /** Called after the upload. `path` is the public address of the recording. */
  onSuccess?: (recording: { path: string }) => void
  /** Called when the recording was sent or cancelled, and when sending has failed. */
  onEnd?: () => void
}
