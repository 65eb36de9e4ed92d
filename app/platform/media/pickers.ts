import { deleteFile, makePickedPath, writeFile } from "@/platform/files"

/** A copy of what the user chose, kept until it is deleted. */
export type PickedFile = {
  path: string
  name: string
  mime: string
  /** In bytes. */
  size: number
}

// The pickers open only right in the user's tap. Who closes one without a choice gets an empty list.

/** Whether the last tap still counts, as for a screen that has just been opened by it. */
export const canOpenPicker = (): boolean => navigator.userActivation?.isActive ?? false

export const pickMedia = ({
  mediaType = "any",
  multiple = false,
  choose,
}: {
  mediaType?: "photo" | "video" | "any"
  multiple?: boolean
  /** Which of the files to take, before a copy of them is made. */
  choose?: Choose
} = {}): Promise<PickedFile[]> => pick({ accept: ACCEPTED[mediaType], multiple }, choose)

/** Files of any kind. */
export const pickDocuments = (): Promise<PickedFile[]> => pick({ multiple: true })

/** Where there is no camera, the user chooses a picture instead. */
export const takePhoto = (): Promise<PickedFile[]> =>
  pick({ accept: "image/*", capture: "environment" })

const ACCEPTED = { photo: "image/*", video: "video/*", any: "image/*,video/*" }

type Choose = (files: readonly File[]) => readonly File[]

type Settings = { accept?: string; multiple?: boolean; capture?: string }

const pick = async (settings: Settings, choose?: Choose): Promise<PickedFile[]> => {
  const input = document.createElement("input")
  Object.assign(input, { ...settings, type: "file", hidden: true })
  // Some browsers forget an input outside the page while the picker is open.
  document.body.append(input)
  const chosen = new Promise((resolve) => {
    input.addEventListener("change", resolve)
    input.addEventListener("cancel", resolve)
  })
  input.click()
  await chosen
  input.remove()
  const files = [...(input.files ?? [])]
  return keep(choose ? choose(files) : files)
}

/** At once: what the browser hands out ends with the page, a message that waits to be sent doesn't. */
const keep = async (files: readonly File[]): Promise<PickedFile[]> => {
  const kept: PickedFile[] = []
  try {
    for (const file of files) {
      const path = makePickedPath(file.name)
      const mime = file.type || "application/octet-stream"
      kept.push({ path, name: file.name, mime, size: file.size })
      await writeFile(path, file)
    }
  } catch (error) {
    await Promise.all(kept.map(({ path }) => deleteFile(path)))
    throw error
  }
  return kept
}
