/*
 * Checks what happens when the browser refuses access to its storage, for the page and its worker
 * together and then for the worker alone. The worker refuses throughout, while the page does so
 * only during the first test, so the order of the tests matters.
 */
import { beforeAll, expect, test, vi } from "vitest"
import {
  copyFile,
  createFile,
  deleteFile,
  fileExists,
  listFolder,
  mediaDirectory,
  moveFile,
  readFile,
  writeFile,
} from "."

const refuse = async () => {
  throw new DOMException("", "SecurityError")
}

beforeAll(() => {
  const PrivateWorker = class extends Worker {
    constructor(address: URL, options: WorkerOptions) {
      // A spy in the page doesn't reach the worker, so the source text of `refuse` is pasted into
      // its code. That function therefore can't use anything from its surroundings.
      const code = `import "${address}"\nStorageManager.prototype.getDirectory = ${refuse}`
      super(URL.createObjectURL(new Blob([code], { type: "text/javascript" })), options)
    }
  }
  vi.stubGlobal("Worker", PrivateWorker)
})

test("private windows refuse to store files, which then stay in memory", async () => {
  const page = vi.spyOn(navigator.storage, "getDirectory").mockImplementation(refuse)
  const folder = `${mediaDirectory}/test`
  const film = `${folder}/deep/film.mp4`
  const writing = await createFile(film)
  await writing.write(new Uint8Array([1, 2]))
  await writing.write(new Uint8Array([3]))
  await writing.finish()
  await copyFile(film, `${folder}/b.mp4`)
  await moveFile(`${folder}/b.mp4`, `${folder}/c.mp4`)
  const copy = await readFile(`${folder}/c.mp4`)
  expect(copy.type).toBe("video/mp4")
  expect([...new Uint8Array(await copy.arrayBuffer())]).toEqual([1, 2, 3])
  // Unsorted on purpose or not, this order is that of a `Map`: the move removes "b.mp4" and adds
  // "c.mp4" at the end.
  expect(await listFolder(folder)).toEqual(["deep", "c.mp4"])
  await deleteFile(mediaDirectory)
  expect(await fileExists(film)).toBe(false)
  page.mockRestore()
})

test("a file that only the worker can't store isn't reported as stored", async () => {
  const path = `${mediaDirectory}/test/a.txt`
  // The page has real folders again, so `keepInMemory` throws instead of accepting the content.
  await expect(writeFile(path, new Blob(["a"]))).rejects.toThrow()
  expect(await fileExists(path)).toBe(false)
})
