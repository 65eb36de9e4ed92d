/*
 * Uploads one generated picture through a real session, first as a preview and then as a cached
 * file, and reads back what the service received. The last step swaps the source for unreadable
 * bytes, so it must come after the check that uploading kept it.
 */
import { expect, test } from "vitest"
import { CompressionLevel } from "@/foundation"
import { fileExists, listFolder, mediaDirectory, writeFile } from "@/platform/files"
import { makePicture } from "@/testing/media"
import { openSession } from "../testSession"

const source = `${mediaDirectory}/picked/a_photo.png`

test("a preview is uploaded small without a local copy, a picture with an encrypted copy", async () => {
  const { api } = await openSession()
  await writeFile(source, await makePicture(400, 200))
  const file = { url: source, name: "photo.png" }
  const copies = () => listFolder(`${mediaDirectory}/${api.currentUser!.id}`)
  const look = async ({ url }: { url: string }) => {
    const sent = await (await fetch(url)).blob()
    const { width } = await createImageBitmap(sent)
    // A JFIF picture carries that marker in bytes 6 to 9, which shows the PNG was re-encoded.
    return [width, await sent.slice(6, 10).text()]
  }

  const preview = await api.uploadFile({ file, maxWidth: 50, quality: 0.1, isCache: false })
  expect(await look(preview)).toEqual([50, "JFIF"])
  expect(preview.signature).toBeUndefined()
  expect(await copies()).toEqual([])

  const picture = await api.uploadFile({ file, compressionLevel: CompressionLevel.HIGH })
  expect(await look(picture)).toEqual([400, "JFIF"])
  // The encrypted picture and the note holding its signature.
  expect(await copies()).toHaveLength(2)
  // The same address and name lead to the same cache path, so the signature comes from the note.
  const { result } = await api.downloadFile({ file: { ...file, url: picture.url } })
  expect(await result).toMatchObject({ signature: picture.signature })
  expect(await fileExists(source)).toBe(true)

  // Otherwise, everybody could see a paid picture that the browser can't read.
  await writeFile(source, new Blob(["not a picture"]))
  await expect(api.uploadFile({ file, maxWidth: 50, quality: 0.1 })).rejects.toThrow()
})
