import { registerRoute } from "workbox-routing"
import { reporting } from "@/platform/analytics"
import { deleteOldSharedFiles, keepSharedFile } from "../sharedFiles/sharedFiles"
import { type SharedItem, writeSharePayload } from "../sharedFiles/sharePayload"

/**
 * Receives what other applications share with the client. `share_target` in the manifest defines the
 * address and the names of the fields.
 */
export const serveShares = (): void => {
  registerRoute(
    "/share",
    async ({ request }) => openShareScreen(await keep(request).catch(() => [UNREADABLE])),
    "POST",
  )
}

/** No file has this key, so the share screen says that a file can't be opened. */
const UNREADABLE: SharedItem = { type: "media", value: "" }

/** If nobody is signed in, the client remembers the link until after the sign-in. */
const openShareScreen = (items: readonly SharedItem[]): Response =>
  Response.redirect(items.length ? `/room/share/${writeSharePayload(items)}` : "/", 303)

const keep = async (request: Request): Promise<SharedItem[]> => {
  const form = (await request.formData()) as unknown as Form
  await deleteOldSharedFiles().catch(reporting("delete unused shared files"))
  const now = Date.now()
  const files = await Promise.all(readFiles(form).map((file) => keepFile(file, now)))
  return [...files, ...readTexts(form, files.length > 0)]
}

/** React Native's types replace those of the browser's `FormData`. */
type Form = {
  get: (name: string) => string | File | null
  getAll: (name: string) => (string | File)[]
}

/** Browsers send an empty file if there is none. */
const readFiles = (form: Form): File[] =>
  form
    .getAll("files")
    .filter((entry) => entry instanceof File)
    .filter(({ name, size }) => name || size)

/** The device may have no space left. */
const keepFile = async (file: File, sharedAt: number): Promise<SharedItem> => {
  try {
    return { type: "media", value: await keepSharedFile(file, sharedAt) }
  } catch {
    return UNREADABLE
  }
}

/** The title only repeats what the text, the link or the files are about. */
const readTexts = (form: Form, hasFiles: boolean): SharedItem[] => {
  const read = (...fields: string[]) => fields.map((field) => form.get(field)).filter(isText)
  const texts = read("text", "url")
  const values = texts.length || hasFiles ? texts : read("title")
  return values.map((value) => ({ type: "text/plain", value }))
}

const isText = (entry: string | File | null): entry is string =>
  typeof entry === "string" && entry.trim() !== ""
