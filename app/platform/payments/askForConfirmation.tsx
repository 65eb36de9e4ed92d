import { useEffect, useRef, useState } from "react"
import { createRoot } from "react-dom/client"
import { Layer } from "../dialogs"
import styles from "./confirmation.module.css"

/**
 * Shows a page of the provider on which the cardholder confirms a payment. Resolves when the page
 * has finished or the user has closed it, without telling which: only the provider knows the
 * outcome.
 */
export const askForConfirmation = (
  url: string,
  provider: string,
  cancelText: string,
): Promise<void> =>
  new Promise((resolve) => {
    // Any other address could show a forged page or run its own code here.
    if (new URL(url).origin !== new URL(provider).origin) return resolve()
    const root = createRoot(document.createElement("div"))
    const close = () => {
      root.unmount()
      resolve()
    }
    root.render(<Confirmation url={url} cancelText={cancelText} onClosed={close} />)
  })

const Confirmation = ({ url, cancelText, onClosed }: ConfirmationProps) => {
  const page = useRef<HTMLIFrameElement>(null)
  const [isOpen, setOpen] = useState(true)
  const { origin, host } = new URL(url)
  useEffect(() => {
    const listen = ({ source, origin: sender }: MessageEvent) => {
      if (source === page.current?.contentWindow && sender === origin) setOpen(false)
    }
    window.addEventListener("message", listen)
    return () => window.removeEventListener("message", listen)
  }, [origin])
  return (
    <Layer
      isOpen={isOpen}
      onDismiss={() => setOpen(false)}
      onClosed={onClosed}
      className={styles.screen}
      aria-label={host}
    >
      <header>
        <span>{host}</span>
        <button type="button" onClick={() => setOpen(false)}>
          {cancelText}
        </button>
      </header>
      <iframe
        ref={page}
        src={url}
        title={host}
        // The page may not replace the client by another page.
        sandbox="allow-forms allow-popups allow-same-origin allow-scripts"
      />
    </Layer>
  )
}

type ConfirmationProps = { url: string; cancelText: string; onClosed: () => void }
