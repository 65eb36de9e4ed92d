/*
 * Checks in real browser storage that old shares are deleted by their time, with all their files.
 */
import { expect, test } from "vitest"
import { deleteOldSharedFiles, findSharedFile, keepSharedFile } from "."

test("only the files of the last few shares stay", async () => {
  const share = (time: number) =>
    Promise.all(["a.txt", "b.txt"].map((name) => keepSharedFile(new File(["Milk"], name), time)))
  // Times are compared as numbers: as text, 999 would count as later than 1002 and stay.
  const shares = await Promise.all([999, 1000, 1001, 1002].map(share))
  await deleteOldSharedFiles()
  const found = await Promise.all(shares.flat().map(findSharedFile))
  const latest = ["a.txt", "b.txt", "a.txt", "b.txt", "a.txt", "b.txt"]
  expect(found.map((file) => file?.name)).toEqual([undefined, undefined, ...latest])
})
