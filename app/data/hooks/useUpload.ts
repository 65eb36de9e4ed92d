import { useCallback, useSyncExternalStore } from "react"
import { Api } from "@/data/services"
import { errorAlert, errors } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { EventEmitter } from "@/platform/events"
import { holdUnsavedWork } from "@/platform/updates"
import { useLatest } from "@/ui/hooks"
import { type PickerOptions, pickAttachments } from "./pickAttachments"

/**
 * Lets the user pick a picture, which is cropped, or the media that the options describe.
 * `onUpload` receives the address of the uploaded file, even if the component has disappeared in the
 * meantime. If the user picks another file for the same `subject`, only that one counts.
 *
 * @param subject what the file is for, and of which record: `avatar 7`. All screens that show this
 * record know that the upload is running.
 */
export const useUpload = (
  subject: string,
  onUpload: (address: string) => void,
  pickerProps?: PickerOptions,
) => {
  const latest = useLatest({ onUpload, pickerProps })
  const loading = useSyncExternalStore(
    followUploads,
    useCallback(() => running.has(subject), [subject]),
  )
  const pick = async () => {
    const api = Api.getInstance()
    const account = api.currentUser?.id
    // The session can end while the user chooses the file or during the upload.
    const isAccountOpen = () => api.currentUser?.id === account
    const [file] = await pickAttachments({ pickerProps: latest.current.pickerProps })
    if (!file) return
    if (!isAccountOpen()) return void api.deleteFile(file.url)
    const upload = Symbol(subject)
    setRunning(subject, upload)
    const release = holdUnsavedWork()
    const reply = await api
      .uploadFile({ file, isEncrypt: false, isCache: false })
      .catch(ignoreUnreachable("upload a picture"))
    release()
    api.deleteFile(file.url)
    if (running.get(subject) !== upload) return
    setRunning(subject, undefined)
    if (!isAccountOpen()) return
    if (reply) latest.current.onUpload(reply.url)
    else errorAlert({ body: errors.somethingWentWrong() })
  }
  return { loading, pick: () => void pick() }
}

/** The latest upload for each subject. */
const running = new Map<string, symbol>()
const changes = new EventEmitter<{ change: [] }>()

const followUploads = (listener: () => void) => changes.addListener("change", listener).remove

const setRunning = (subject: string, upload: symbol | undefined) => {
  if (upload) running.set(subject, upload)
  else running.delete(subject)
  changes.emit("change")
}
