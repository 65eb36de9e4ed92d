import { expect, test, vi } from "vitest"
import { deleteOldSharedFiles, findSharedFile, keepSharedFile } from "."

test("a shared file stays for the tab that shows it, and is deleted if no tab has used it for long", async () => {
  const key = await keepSharedFile(new File(["Milk"], "list.txt"))
  await deleteOldSharedFiles()
  expect(await findSharedFile(key)).toMatchObject({ name: "list.txt" })
  vi.spyOn(Date, "now").mockReturnValue(Date.now() + 8 * 24 * 3600 * 1000)
  await deleteOldSharedFiles()
  expect(await findSharedFile(key)).toBeUndefined()
  vi.restoreAllMocks()
})
