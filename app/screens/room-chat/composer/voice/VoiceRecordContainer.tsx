import { useEffect, useMemo, useRef, useState } from "react"
import { failureAlert, hapticTrigger, Permission, PermissionType } from "@/foundation"
import { type Recording, useLatest, useRecord } from "@/ui/hooks"
import { isLongEnough } from "./gesture"
import { VoiceCancelled } from "./VoiceCancelled"
import { VoicePreview } from "./VoicePreview"
import { VoiceRecord } from "./VoiceRecord"

/** In seconds. The recording starts after this delay, so that a short tap records nothing. */
const DELAY = 0.5
/** In seconds. Longer recordings end automatically and are sent. */
const LONGEST_RECORDING = 300

/** For how many milliseconds `VoiceCancelled` is shown. */
const CANCEL_SHOWN = 1500

/** Records a voice message, or plays a recording that was not sent yet. */
export const VoiceRecordContainer = (props: VoiceRecordContainerProps) => {
  const { recording, onChangeRecording, onSuccess } = props
  const latestProps = useLatest(props)
  const recorder = useRecord({
    delay: DELAY,
    limit: LONGEST_RECORDING,
    onFinish: () => handlers.onFinish(),
    onInterrupt: (interrupted) => {
      if (isLongEnough(interrupted.duration))
        latestProps.current.onChangeRecording(interrupted.path)
    },
  })
  const latest = useLatest(recorder)
  const [isCancelled, setIsCancelled] = useState(false)
  const isByKey = useRef(false)
  const feedback = useRef<ReturnType<typeof setTimeout>>(undefined)

  const { giveUp, showCancelled, ...handlers } = useMemo(() => {
    /**
     * Changes when a recording starts or ends. The user may have lifted the finger before the
     * browser has answered whether the microphone can be used.
     */
    let attemptId = 0
    const attempt = async (action: () => Promise<void>) => {
      try {
        await action()
      } catch (failure) {
        failureAlert(failure)
      }
    }
    /** Ends the recording and hands it over, unless it is so short that it was an accident. */
    const end = (take: (recording: Recording) => void) =>
      attempt(async () => {
        attemptId++
        try {
          const recording = await latest.current.stop()
          if (recording && isLongEnough(recording.duration)) take(recording)
        } finally {
          latestProps.current.onEnd?.()
        }
      })
    const showCancelled = () => {
      setIsCancelled(true)
      feedback.current = setTimeout(() => setIsCancelled(false), CANCEL_SHOWN)
      hapticTrigger()
    }
    return {
      showCancelled,
      /** Called when the screen closes: the microphone must not be switched on any more. */
      giveUp: () => {
        attemptId++
        clearTimeout(feedback.current)
      },
      onStart: () =>
        attempt(async () => {
          const started = ++attemptId
          latestProps.current.onStart?.()
          let isReady = false
          try {
            if (await Permission.isGranted(PermissionType.MICROPHONE)) {
              isReady = started === attemptId && (await latest.current.prepare())
            } else await Permission.check(PermissionType.MICROPHONE)
          } finally {
            if (!isReady && started === attemptId) latestProps.current.onEnd?.()
          }
        }),
      onStop: () => end(({ path }) => latestProps.current.onChangeRecording(path)),
      onFinish: () =>
        end(({ path }) => {
          hapticTrigger()
          latestProps.current.onChangeRecording(path)
          latestProps.current.onSuccess()
        }),
      onCancel: () => {
        attemptId++
        latest.current.destroy()
        showCancelled()
        latestProps.current.onEnd?.()
      },
    }
  }, [latest, latestProps])
  useEffect(() => giveUp, [giveUp])

  if (recording)
    return (
      <VoicePreview
        path={recording}
        onFinish={onSuccess}
        onCancel={() => {
          onChangeRecording(undefined)
          showCancelled()
        }}
      />
    )
  if (isCancelled) return <VoiceCancelled />
  return (
    <VoiceRecord
      {...handlers}
      isByKey={isByKey}
      elapsed={recorder.elapsed}
      canRecord={recorder.canRecord}
      isRecording={recorder.isRecording}
    />
  )
}

type VoiceRecordContainerProps = {
  /** The path of a recording that was stopped but not sent yet. */
  recording?: string
  /**
   * Called with the path when a recording was stopped, also if the composer has closed during the
   * recording. Called without it when the recording was deleted.
   */
  onChangeRecording: (path?: string) => void
  /** Called when the user presses the button. */
  onStart?: () => void
  /** Called when the user sends the recording. */
  onSuccess: () => void
  /** Called when the recording has ended, in whatever way. */
  onEnd?: () => void
}
