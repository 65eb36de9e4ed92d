/*
 * Runs the file functions in a real browser, from plain writes to paths that are encoded, too long
 * or forbidden. All tests work under `mediaDirectory`, which also holds the temporary files of
 * unfinished writes, so the whole tree is deleted before each test.
 */
import { beforeEach, expect, test } from "vitest"
import {
  copyFile,
  createFile,
  deleteFile,
  fileExists,
  listFolder,
  mediaDirectory,
  moveFile,
  readFile,
  readFileSize,
  writeFile,
} from "."

const folder = `${mediaDirectory}/test`
const text = async (path: string) => (await readFile(path)).text()

beforeEach(() => deleteFile(mediaDirectory))

test("files are written, copied, moved over others and deleted", async () => {
  await writeFile(`${folder}/a.txt`, new Blob(["first"]))
  await writeFile(`${folder}/b.txt`, new Blob(["second, which is longer"]))
  await copyFile(`${folder}/a.txt`, `${folder}/deep/er/c.txt`)
  // The replaced file is longer than the new one, so a leftover tail would show in the text.
  await moveFile(`${folder}/a.txt`, `${folder}/b.txt`)
  expect(await text(`${folder}/b.txt`)).toBe("first")
  expect(await readFileSize(`${folder}/deep/er/c.txt`)).toBe(5)
  expect((await listFolder(folder)).sort()).toEqual(["b.txt", "deep"])
  expect(await fileExists(`${folder}/a.txt`)).toBe(false)

  await deleteFile(mediaDirectory)
  await deleteFile(`${folder}/b.txt`)
  expect(await fileExists(folder)).toBe(false)
  expect(await listFolder(folder)).toEqual([])
})

test("a file appears when it is finished, and a discarded one leaves nothing", async () => {
  const path = `${folder}/large.bin`
  await writeFile(path, new Blob(["old"]))
  const kept = await createFile(path)
  const dropped = await createFile(`${folder}/dropped.bin`)
  const part = new Uint8Array(10).fill(7)
  // All three writes share one buffer, so this fails if `write` transfers it instead of a copy.
  // Positions are taken when `write` is called: 0 for the 4 bytes, 4 for the 10, which makes 14.
  await Promise.all([kept.write(part.subarray(0, 4)), kept.write(part), dropped.write(part)])
  expect(await text(path)).toBe("old")
  await Promise.all([kept.finish(), dropped.discard()])
  expect(await readFileSize(path)).toBe(14)
  expect(await listFolder(folder)).toEqual(["large.bin"])
  const [temporary] = await listFolder(`${mediaDirectory}/temporary`)
  expect(await listFolder(`${mediaDirectory}/temporary/${temporary}`)).toEqual([])
})

test("clearing a folder spares only what is being written", async () => {
  await writeFile(`${folder}/a.txt`, new Blob(["a"]))
  const writing = await createFile(`${folder}/b.txt`)
  // The open temporary file blocks the removal of the tree. `deleteFile` then deletes the entries
  // one by one and still rejects.
  await expect(deleteFile(mediaDirectory)).rejects.toThrow()
  expect(await fileExists(folder)).toBe(false)
  await writing.discard()
})

// Names are decoded until they no longer change, and only then are slashes replaced:
// "..%2F..%252F" becomes "../../", then ".._.._".
test.each([
  ["as the cache names it", "7_photo_%281%29.jpg", "7_photo_(1).jpg"],
  ["encoded once more", "7_photo_%25281%2529.jpg", "7_photo_(1).jpg"],
  ["with a sign that looks encoded", "100%.jpg", "100%.jpg"],
  ["that tries to leave its folder", "..%2F..%252Fother.jpg", ".._.._other.jpg"],
])("a name %s is found again", async (_, given, expected) => {
  await writeFile(`${folder}/${given}`, new Blob(["x"]))
  expect(await listFolder(folder)).toEqual([expected])
  expect(await text(`file://${folder}/${given}?hash=12`)).toBe("x")
})

test("a path can't leave its folder, and a name that is too long is shortened", async () => {
  await expect(readFile(`${folder}/../../secret`)).rejects.toThrow("There is no file")
  // These are 400 characters of 3 bytes each, far over 255. The names differ only behind the 60
  // characters that are kept, so the hash must tell them apart.
  const long = `${folder}/${"文件".repeat(200)}`
  await writeFile(`${long}1.pdf`, new Blob(["1"]))
  await writeFile(`${long}2.pdf`, new Blob(["2"]))
  expect(await text(`${long}1.pdf`)).toBe("1")
  expect(await listFolder(folder)).toEqual([expect.stringMatching(/.pdf$/), expect.anything()])
})
