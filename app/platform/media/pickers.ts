import { deleteFile, makePickedPath, writeFile } from "@/platform/files"

/** A copy of a file that the user picked. The caller has to delete it. */
export type PickedFile = {
  path: string
  name: string
  mime: string
  /** In bytes. */
  size: number
}

/** Called before the files are copied. If it returns true, none is picked. */
type Refuse = (files: readonly File[]) => boolean

// Pickers must be opened directly in the user's tap. When the user cancels, the list is empty.

export const pickMedia = async ({
  mediaType = "any",
  multiple = false,
  refuse,
}: {
  mediaType?: "photo" | "video" | "any"
  multiple?: boolean
  refuse?: Refuse
} = {}): Promise<PickedFile[]> =>
  keepUnless(refuse, await choose({ accept: ACCEPTED[mediaType], multiple }))

/** Files of any kind. */
export const pickDocuments = async ({ refuse }: { refuse?: Refuse } = {}): Promise<PickedFile[]> =>
  keepUnless(refuse, await chooseDocuments())

/** Lets the user choose photos and videos, but doesn't copy them yet: see `keepFiles`. */
export const chooseMedia = (): Promise<File[]> => choose({ accept: ACCEPTED.any, multiple: true })

/** The same for files of any kind. */
export const chooseDocuments = (): Promise<File[]> => choose({ multiple: true })

/** Like `chooseMedia`, for a new photo. Without a camera, the user chooses a picture instead. */
export const takePhoto = (): Promise<File[]> =>
  choose({ accept: "image/*", capture: "environment" })

const ACCEPTED = { photo: "image/*", video: "video/*", any: "image/*,video/*" }

type Settings = { accept?: string; multiple?: boolean; capture?: string }

const choose = async (settings: Settings): Promise<File[]> => {
  const input = document.createElement("input")
  Object.assign(input, { ...settings, type: "file", hidden: true })
  // Some browsers lose an input that isn't part of the page while the picker is open.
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

const keepUnless = async (refuse: Refuse | undefined, files: File[]): Promise<PickedFile[]> =>
  refuse?.(files) ? [] : keepFiles(files)

/**
 * Copies chosen files into the client's storage. The browser's own references end with the page, but
 * an unsent message must outlive it.
 */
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
