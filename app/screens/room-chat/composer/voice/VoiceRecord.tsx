/*
 * Turns holds and key presses on the microphone button into calls that start, stop, cancel or
 * finish a recording, and draws the bar around it. The recorder itself belongs to the parent,
 * which reports its state in `canRecord` and `isRecording`. Together with the local `isLock`,
 * these give the phase, which decides what is shown and which input counts. The finger's movement
 * is kept in `way`, and the thresholds in `gesture` turn it into positions and outcomes.
 */
import { type RefObject, useEffect, useRef, useState } from "react"
import { View } from "react-native"
import { controls, SCALE } from "@/foundation"
import { followHold, type Way } from "@/platform/gestures"
import { keepingFocus } from "@/platform/inputs"
import { isWriting } from "@/platform/keyboard"
import {
  AnimatedView,
  Icon,
  Status,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { useInterceptedBack, useLatest } from "@/ui/hooks"
import { CancelSlide } from "./CancelSlide"
import { followFinger, formatElapsed, letGo } from "./gesture"
import { iconButton } from "./keyframes"
import { LockButton } from "./LockButton"

/**
 * The microphone button. Holding it records a voice message, and lifting the finger sends it.
 * Sliding to the left cancels the recording. Sliding up locks it, so that it continues without the
 * finger.
 */
export const VoiceRecord = (props: VoiceRecordProps) => {
  const [styles] = useStyles([blocks])
  const button = useRef<View>(null)
  const stopButton = useRef<View>(null)
  const [way, setWay] = useState(REST)
  const [isLock, setIsLock] = useState(false)
  const phase = getPhase(props, isLock)
  const { isByKey, onStart, onStop, onFinish, onCancel } = props

  // The hold handlers outlive the render in which they were attached, so they read the phase and
  // the callbacks from here instead of closing over old ones.
  const latest = useLatest({ ...props, phase })
  useEffect(() => {
    if (!button.current) return
    // True from an accepted start until the first outcome. Later events of the same hold are then
    // ignored.
    let isFollowed = false
    // Clearing `isFollowed` first lets each hold have one outcome at most: a slide of 201 to the
    // left cancels at once, and lifting the finger afterwards doesn't also send.
    const end = (outcome: "finish" | "lock" | "cancel") => {
      isFollowed = false
      setWay(REST)
      if (outcome === "lock") setIsLock(true)
      else if (outcome === "cancel") latest.current.onCancel()
      else latest.current.onFinish()
    }
    return followHold(button.current, {
      onStart: () => {
        // A hold counts only when nothing is being prepared or recorded. Otherwise `isFollowed`
        // stays false and its moves do nothing.
        if (latest.current.phase !== "idle") return false
        isFollowed = true
        isByKey.current = false
        // `isLock` isn't reset when a recording ends, so it may still be true from the last one.
        setIsLock(false)
        latest.current.onStart()
        return true
      },
      onMove: (way) => {
        if (!isFollowed) return
        setWay(way)
        const { outcome } = followFinger(way)
        if (outcome) end(outcome)
      },
      // The limits are looser than during a move: lifting at 50 up locks, although sliding locks
      // only beyond 60.
      onRelease: (way) => {
        if (isFollowed) end(letGo(way))
      },
      // Nobody chose to send or cancel here, so the recording goes on without the finger.
      onInterrupt: () => {
        if (isFollowed) end("lock")
      },
    })
  }, [latest, isByKey])

  // Don't lose the recording when the user goes back: the first press only stops it.
  const isLocked = phase === "locked"
  useInterceptedBack(isLocked, () => latest.current.onStop())

  /** Keyboard users can't slide, so a key starts a locked recording. */
  const keyboard = {
    onKeyDown: (event: { key: string; preventDefault: () => void }) => {
      // Other keys, such as Tab, keep their usual effect.
      if (phase !== "idle" || (event.key !== "Enter" && event.key !== " ")) return
      event.preventDefault()
      isByKey.current = true
      onStart()
      // The phase stays idle until the recorder is ready and then becomes locked directly, without
      // passing through "recording".
      setIsLock(true)
    },
  }
  // Moves the focus for keyboard users, because the focused button becomes hidden or disappears.
  // `isByKey` belongs to the parent, so it survives while a preview or the cancelled icon replaces
  // this component, and the microphone regains the focus when it is mounted again.
  useEffect(() => {
    if (!isByKey.current) return
    if (phase === "locked") stopButton.current?.focus()
    if (phase !== "idle") return
    // The user may already write something else.
    if (isWriting()) isByKey.current = false
    else button.current?.focus()
  }, [phase, isByKey])

  // After an outcome, `way` is back at `REST`, so the locked view isn't shifted.
  const hold = followFinger(way)
  const isHeld = phase === "recording"
  // While preparing, only the time is shown. The hint and the lock column wait until recording
  // starts or is locked.
  const isShown = phase === "recording" || phase === "locked"
  // When idle, the bar lets touches beside the microphone through to what lies below. In the other
  // phases it covers its parent.
  return (
    <View pointerEvents="box-none" style={[styles.bar, phase !== "idle" && styles.covering]}>
      {phase !== "idle" && (
        <View style={styles.texts}>
          <View style={styles.time}>
            <View aria-hidden>
              <Status status="online" size={10} />
            </View>
            <Text style={styles.elapsed}>{formatElapsed(props.elapsed)}</Text>
          </View>
          <View style={styles.hint}>
            {isShown && (
              <CancelSlide
                valueX={isHeld ? hold.x : undefined}
                isShowRemoveIcon={isHeld && hold.isShowRemoveIcon}
                onCancel={onCancel}
              />
            )}
          </View>
        </View>
      )}
      {isShown && (
        <LockButton
          isLock={isLocked}
          isSlideLock={hold.isSlideLock}
          height={hold.columnHeight}
          onStop={onStop}
          stopButton={stopButton}
        />
      )}
      {isLocked && (
        <TouchableOpacity
          testID="send_button"
          accessibilityLabel={controls.send()}
          onPress={onFinish}
          style={styles.sendButton}
        >
          <Icon name="send-pelno-filled" size={48} color="$primaryColor" noScale />
        </TouchableOpacity>
      )}
      <View
        ref={button}
        testID="microphone_button"
        accessibilityLabel={controls.recordVoice()}
        {...keepingFocus}
        {...keyboard}
        role="button"
        tabIndex={phase === "idle" ? 0 : -1}
        style={[
          styles.button,
          isHeld && { transform: [{ translateX: hold.x }, { translateY: hold.y }] },
          isLocked && styles.hidden,
        ]}
      >
        {isHeld ? (
          <View style={{ transform: [{ scale: hold.scale / REST_SCALE }] }}>
            <AnimatedView
              animation={iconButton}
              duration={1500}
              direction="alternate"
              iterationCount="infinite"
              style={styles.disc}
            >
              <Icon name="microphone" size={24} color="#fff" noScale />
            </AnimatedView>
          </View>
        ) : (
          <AnimatedView animation="fadeIn" duration={300}>
            <Icon name="microphone" size={24} color="$neutralColor" />
          </AnimatedView>
        )}
      </View>
    </View>
  )
}

type VoiceRecordProps = {
  /** The length of the recording in milliseconds. */
  elapsed: number
  /** The microphone is ready, and recording starts in a moment. */
  canRecord: boolean
  isRecording: boolean
  /** Whether the recording was started with a key, so that the focus follows the buttons. */
  isByKey: RefObject<boolean>
  onStart: () => void
  /**
   * Ends the recording without sending it, so that it can be played first.
   */
  onStop: () => void
  onCancel: () => void
  /** Sends the recording, or deletes it if it is too short. */
  onFinish: () => void
}

const REST: Way = { dx: 0, dy: 0 }
/**
 * This is 1.5, the scale at which the disc of 72 is drawn. Dividing by it gives 1 at rest and
 * about 0.53 at the smallest scale of 0.8, which is a disc of about 38.
 */
const REST_SCALE = followFinger(REST).scale

/**
 * "preparing" means that the microphone is ready but the recording hasn't begun. "recording" is
 * held by the finger, and "locked" goes on without it.
 */
type Phase = "idle" | "preparing" | "recording" | "locked"

/**
 * Idle must be checked first, since `isLock` can be left over from an earlier recording. A lock
 * also wins over preparing, so sliding up early already shows the locked view.
 */
const getPhase = ({ isRecording, canRecord }: VoiceRecordProps, isLock: boolean): Phase => {
  if (!isRecording && !canRecord) return "idle"
  if (isLock) return "locked"
  return isRecording ? "recording" : "preparing"
}

const blocks = {
  bar: { position: "absolute", right: 0, bottom: 0, left: 0 },
  covering: {
    top: 0,
    zIndex: 1,
    borderTopWidth: 0.5,
    borderTopColor: "$neutralLighterColor",
    backgroundColor: "#fff",
  },
  texts: { flex: 1, justifyContent: "center", gap: 8, paddingLeft: 16, paddingRight: 96 },
  hint: { minHeight: 24 * SCALE, justifyContent: "center" },
  time: { flexDirection: "row", alignItems: "center", gap: 8 },
  elapsed: { color: "$darkColor", fontSize: "$middleFontSize", fontVariant: ["tabular-nums"] },
  button: {
    position: "absolute",
    right: 4,
    bottom: 0,
    width: 24 + 24 * SCALE,
    height: 24 + 24 * SCALE,
    alignItems: "center",
    justifyContent: "center",
    touchAction: "none",
    userSelect: "none",
  },
  hidden: { opacity: 0, pointerEvents: "none" },
  disc: {
    width: 72,
    height: 72,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 36,
    backgroundColor: "$primaryColor",
  },
  sendButton: { position: "absolute", right: 12, bottom: 60 },
} satisfies StyleBlocks
