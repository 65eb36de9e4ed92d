import { useId, useLayoutEffect, useRef, useSyncExternalStore } from "react"
import styles from "./AlertHost.module.css"
import {
  type Alert,
  type AlertButton,
  canBeDismissed,
  currentAlert,
  followAlerts,
  removeAlert,
} from "./alerts"

/** Draws the alerts, above everything else. Mounted once; alerts called before wait for it. */
export const AlertHost = () => {
  const alert = useSyncExternalStore(followAlerts, currentAlert)
  return alert && <AlertDialog alert={alert} />
}

/** The next alert comes when this one has faded out. */
const FADE_OUT = 150

const AlertDialog = ({ alert }: { alert: Alert }) => {
  const id = useId()
  const dialog = useRef<HTMLDialogElement>(null)
  const answered = useRef<Alert>(undefined)
  const pressedOutside = useRef(false)

  const open = () => {
    if (!dialog.current || dialog.current.open) return
    dialog.current.showModal()
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: each alert opens the dialog anew
  useLayoutEffect(open, [alert])

  const close = () => {
    answered.current = alert
    dialog.current?.close()
    setTimeout(() => removeAlert(alert), FADE_OUT)
  }
  const press = ({ onPress }: AlertButton) => {
    if (answered.current === alert) return
    close()
    onPress?.()
  }
  const dismiss = () => {
    if (answered.current !== alert && canBeDismissed(alert)) close()
  }

  return (
    <dialog
      ref={dialog}
      className={styles.screen}
      role="alertdialog"
      aria-labelledby={`${id}title`}
      aria-describedby={alert.message ? `${id}message` : undefined}
      onCancel={(event) => {
        event.preventDefault()
        dismiss()
      }}
      onClose={() => {
        // A browser closes a dialog unasked when Escape or back is pressed again and again.
        dismiss()
        if (answered.current !== alert) open()
      }}
      // What lies below must not close as well.
      onKeyDown={(event) => event.stopPropagation()}
      onPointerDown={(event) => {
        pressedOutside.current = event.target === dialog.current
      }}
      onClick={(event) => {
        if (pressedOutside.current && event.target === dialog.current) dismiss()
      }}
    >
      <div ref={focusAtOpening} tabIndex={-1} className={styles.panel}>
        <div className={styles.texts}>
          <h2 id={`${id}title`}>{alert.title}</h2>
          {alert.message && <p id={`${id}message`}>{alert.message}</p>}
        </div>
        <div className={alert.buttons.length > 2 ? styles.stackedButtons : styles.buttons}>
          {alert.buttons.map((button) => (
            <button
              key={button.label}
              type="button"
              className={button.role && styles[button.role]}
              onClick={() => press(button)}
            >
              {button.label}
            </button>
          ))}
        </div>
      </div>
    </dialog>
  )
}

/**
 * Not on a button: the alert is read from its title on, and a key still held down presses nothing.
 * React has no prop for it.
 */
const focusAtOpening = (panel: HTMLElement | null) => {
  if (panel) panel.autofocus = true
}
