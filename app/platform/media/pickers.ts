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

export const pickMedia = async ({
  mediaType = "any",
  multiple = false,
}: {
  mediaType?: "photo" | "video" | "any"
  multiple?: boolean
} = {}): Promise<PickedFile[]> => keepFiles(await choose({ accept: ACCEPTED[mediaType], multiple }))

/** Files of any kind. */
export const pickDocuments = async (): Promise<PickedFile[]> =>
  keepFiles(await choose({ multiple: true }))

/** Photos and videos of which `keepFiles` hasn't made a copy yet. */
export const chooseMedia = (): Promise<File[]> => choose({ accept: ACCEPTED.any, multiple: true })

/** The same for a new photo. Where there is no camera, the user chooses a picture instead. */
export const takePhoto = (): Promise<File[]> =>
  choose({ accept: "image/*", capture: "environment" })

const ACCEPTED = { photo: "image/*", video: "video/*", any: "image/*,video/*" }

type Settings = { accept?: string; multiple?: boolean; capture?: string }

const choose = async (settings: Settings): Promise<File[]> => {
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
  return [...(input.files ?? [])]
}

/** At once: what the browser hands out ends with the page, a message that waits to be sent doesn't. */
export const keepFiles = async (files: readonly File[]): Promise<PickedFile[]> => {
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
