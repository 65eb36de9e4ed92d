import { useEffect, useId, useRef, useState, useSyncExternalStore } from "react"
import { guardPresses } from "@/platform/inputs"
import { onScreenOpening } from "@/platform/navigation"
import styles from "./AlertHost.module.css"
import {
  type Alert,
  type AlertButton,
  cancelQuestions,
  currentAlert,
  findDismissing,
  followAlerts,
  markAnswered,
  removeAlert,
} from "./alerts"
import { Layer } from "./Layer"

/** Shows the alerts above everything else. Mount it once; earlier alerts are queued until then. */
export const AlertHost = () => {
  const alert = useSyncExternalStore(followAlerts, currentAlert)
  useEffect(() => onScreenOpening(cancelQuestions), [])
  return alert && <AlertDialog alert={alert} />
}

const AlertDialog = ({ alert }: { alert: Alert }) => {
  const id = useId()
  const [answered, setAnswered] = useState<Alert>()
  // A ref, because a second press can come before the next render.
  const latestAnswered = useRef<Alert>(undefined)
  // If the host disappears while an alert fades out, the alert must not ask again later.
  useEffect(() => () => removeAlert(latestAnswered.current), [])

  const close = () => {
    latestAnswered.current = alert
    markAnswered(alert)
    setAnswered(alert)
  }
  const press = ({ onPress }: AlertButton) => {
    if (latestAnswered.current === alert) return
    close()
    onPress?.()
  }

  const dismiss = () => {
    const button = findDismissing(alert)
    if (button) press(button)
  }

  return (
    <Layer
      isOpen={answered !== alert}
      onDismiss={dismiss}
      // Show the next alert only after this one has faded out.
      onClosed={() => removeAlert(alert)}
      className={styles.screen}
      role="alertdialog"
      aria-labelledby={`${id}title`}
      aria-describedby={alert.message ? `${id}message` : undefined}
    >
      <div className={styles.panel}>
        <div className={styles.texts}>
          <h2 id={`${id}title`}>{alert.title}</h2>
          {alert.message && <p id={`${id}message`}>{alert.message}</p>}
        </div>
        <div className={alert.buttons.length > 2 ? styles.stackedButtons : styles.buttons}>
          {alert.buttons.map((button) => (
            <button
              key={button.label}
              type="button"
              // Pressing a button that changes nothing by mistake does no harm.
              ref={button.onPress && button.role !== "cancel" ? guardPresses : undefined}
              className={button.role && styles[button.role]}
              onClick={() => press(button)}
            >
              {button.label}
            </button>
          ))}
        </div>
      </div>
    </Layer>
  )
}
