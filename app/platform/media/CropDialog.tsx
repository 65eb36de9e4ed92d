/*
 * Shows a picture in a cropping dialog and turns the user's choice into a promise. `askForArea`
 * renders the dialog into a React root of its own, so it can be called outside of components. An
 * answer settles the promise at once and starts to close the layer; the root is unmounted later,
 * when the layer reports that it has closed.
 */
import { useRef, useState } from "react"
import { createRoot } from "react-dom/client"
import Cropper from "react-easy-crop"
import { Layer, useDismissal } from "@/platform/dialogs"
import { useFileAddress } from "@/platform/files"
import styles from "./CropDialog.module.css"
import type { Area } from "./image.worker"

export type CropLabels = { title: string; cancel: string; save: string }

type Question = {
  /** Width divided by height. */
  aspect: number
  labels: CropLabels
}

/** Lets the user choose a part of the picture. Resolves with `undefined` when the user cancels. */
export const askForArea = (path: string, question: Question): Promise<Area | undefined> => {
  const root = createRoot(document.createElement("div"))
  return new Promise<Area | undefined>((resolve, reject) =>
    root.render(
      <CropDialog
        {...question}
        path={path}
        onAnswer={resolve}
        onError={() => reject(new Error("The picture can't be shown"))}
        onClosed={() => root.unmount()}
      />,
    ),
  )
}

const CropDialog = ({
  path,
  aspect,
  labels,
  onAnswer,
  onError,
  onClosed,
}: Question & {
  path: string
  onAnswer: (area?: Area) => void
  onError: () => void
  onClosed: () => void
}) => {
  const address = useFileAddress(path)
  const [isOpen, setIsOpen] = useState(true)
  const [crop, setCrop] = useState({ x: 0, y: 0 })
  const [zoom, setZoom] = useState(1)
  // A ref, because a new area needn't render anything: it is only read on saving. It is
  // `undefined` until the cropper first reports one.
  const area = useRef<Area>(undefined)

  // Cancelling, saving and a failed picture all go through this. If two of them happen before the
  // layer is gone, the first one counts, since a promise settles only once.
  const closing = (answer: () => void) => () => {
    setIsOpen(false)
    answer()
  }
  const cancel = closing(() => onAnswer())
  useDismissal(cancel)
  return (
    <Layer
      isOpen={isOpen}
      onDismiss={cancel}
      onClosed={onClosed}
      className={styles.screen}
      aria-label={labels.title}
    >
      <div className={styles.picture}>
        {address && (
          <Cropper
            image={address}
            aspect={aspect}
            crop={crop}
            zoom={zoom}
            onCropChange={setCrop}
            onZoomChange={setZoom}
            onCropComplete={(_, pixels) => {
              // The first argument has percentages, this one the pixels of the picture.
              area.current = pixels
            }}
            mediaProps={{ onError: closing(onError) }}
          />
        )}
      </div>
      <div className={styles.buttons}>
        <button type="button" onClick={cancel}>
          {labels.cancel}
        </button>
        <button type="button" onClick={closing(() => onAnswer(area.current))}>
          {labels.save}
        </button>
      </div>
    </Layer>
  )
}
