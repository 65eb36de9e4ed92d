import { locate } from "./locate"
import { mediaDirectory } from "./paths"

const temporaryDirectory = `${mediaDirectory}/temporary`

/**
 * For a new file that lives until it is deleted, at most as long as the page: the next one clears
 * away what a closed one has left.
 */
export const makeTemporaryPath = async (name = ""): Promise<string> => {
  folder ??= openFolder()
  return `${await folder}/${crypto.randomUUID()}_${name.replace(/[/\\]/g, "_")}`
}

let folder: Promise<string> | undefined

/** Each page has a folder and holds a lock of that name, which ends with the page. */
const openFolder = async () => {
  const path = `${temporaryDirectory}/${crypto.randomUUID()}`
  await new Promise<void>((locked) => {
    navigator.locks.request(path, () => {
      locked()
      return new Promise(() => {})
    })
  })
  clearLeftovers().catch(console.warn)
  return path
}

const clearLeftovers = async () => {
  const { folder: parent, name } = await locate(temporaryDirectory, { create: true })
  const folders = await parent.getDirectoryHandle(name, { create: true })
  for await (const left of folders.keys()) {
    await navigator.locks.request(
      `${temporaryDirectory}/${left}`,
      { ifAvailable: true },
      async (lock) => lock && folders.removeEntry(left, { recursive: true }),
    )
  }
}
