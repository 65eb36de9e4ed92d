/*
 * Shows a picture, video, sound or text in a dialog, and tells through a promise how that ended.
 * `showFile` renders the dialog into a React root of its own, and `draw` picks the view for the
 * kind of file. Closing settles the promise first; the root is unmounted once the layer says that
 * it has closed.
 */
import { type ReactNode, useEffect, useState } from "react"
import { createRoot } from "react-dom/client"
import { reporting } from "@/platform/analytics"
import { Layer, useDismissal } from "@/platform/dialogs"
import { readFile, useFileAddress } from "@/platform/files"
import styles from "./FileDialog.module.css"
import { openOutside } from "./handOver"

export type FileLabels = { close: string; share: string }

/**
 * "video" and "audio" also serve as element names in `Media`, so they can't be renamed freely.
 */
export type ShownKind = "image" | "video" | "audio" | "text"

type ShownFile = { path: string; name: string; kind: ShownKind; labels: FileLabels }

/**
 * Shows a file's content. Resolves when the user closes it, and rejects if it can't be displayed.
 */
export const showFile = (file: ShownFile): Promise<void> => {
  const root = createRoot(document.createElement("div"))
  return new Promise((resolve, reject) =>
    root.render(
      <FileDialog
        {...file}
        onClose={resolve}
        onError={() => reject(new Error("The file can't be shown"))}
        onClosed={() => root.unmount()}
      />,
    ),
  )
}

const FileDialog = ({
  path,
  name,
  kind,
  labels,
  onClose,
  onError,
  onClosed,
}: ShownFile & { onClose: () => void; onError: () => void; onClosed: () => void }) => {
  const [isOpen, setIsOpen] = useState(true)
  // Closing and a media error both go through this, so the layer also closes when the promise is
  // rejected. Sharing doesn't, so it leaves the dialog open.
  const closing = (answer: () => void) => () => {
    setIsOpen(false)
    answer()
  }
  const close = closing(onClose)
  useDismissal(close)
  return (
    <Layer
      isOpen={isOpen}
      onDismiss={close}
      onClosed={onClosed}
      className={styles.screen}
      aria-label={name}
    >
      <header className={styles.header}>
        <button type="button" onClick={close}>
          {labels.close}
        </button>
        <h1 dir="auto">{name}</h1>
        <button type="button" onClick={() => openOutside(path, name)}>
          {labels.share}
        </button>
      </header>
      <div className={styles.content}>{draw(kind, path, closing(onError))}</div>
    </Layer>
  )
}

const draw = (kind: ShownKind, path: string, onError: () => void): ReactNode =>
  kind === "text" ? <PlainText path={path} /> : <Media kind={kind} path={path} onError={onError} />

const Media = ({
  kind,
  path,
  onError,
}: {
  kind: Exclude<ShownKind, "text">
  path: string
  onError: () => void
}) => {
  const src = useFileAddress(path)
  if (!src) return null
  if (kind === "image") return <img src={src} onError={onError} alt="" />
  // Here `kind` is "video" or "audio". The capital letter makes JSX use the variable's value as
  // the element; a lowercase name would be taken literally.
  const Player = kind
  return <Player src={src} onError={onError} controls autoPlay playsInline />
}

/**
 * Longer texts would block the page, so only their start is shown. Other applications can open
 * them.
 */
const LONGEST_TEXT = 500_000

const PlainText = ({ path }: { path: string }) => {
  const [text, setText] = useState("")
  useEffect(() => {
    const read = async () => {
      const file = await readFile(path)
      const start = await file.slice(0, LONGEST_TEXT).text()
      // The size is in bytes, as is the slice: a file of exactly 500,000 is shown whole, and from
      // 500,001 on the ellipsis tells that the text continues.
      setText(file.size > LONGEST_TEXT ? `${start}…` : start)
    }
    read().catch(reporting("show a text file"))
  }, [path])
  return <pre dir="auto">{text}</pre>
}
