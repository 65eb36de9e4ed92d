/*
 * Checks key derivation, file encryption and signatures against real files. The key pairs are
 * derived once and shared by the tests, while the files are deleted before each one. Sizes and
 * cuts follow the format of encrypted files: a header of 33 bytes, then pieces.
 */
import { beforeEach, expect, test } from "vitest"
import { deleteFile, mediaDirectory, readFile, writeFile } from "@/platform/files"
import { decryptFile, deriveKeyPair, encryptFile, sha512, signFile, verifyFile } from "."

const path = `${mediaDirectory}/secret.bin`
const pair = await deriveKeyPair(sha512("salt"))
const other = await deriveKeyPair(sha512("pepper"))
const MEGABYTE = 1024 * 1024
const bytesOf = async (file: string) => new Uint8Array(await (await readFile(file)).arrayBuffer())

beforeEach(() => deleteFile(mediaDirectory))

test("the same text always gives the same keys", async () => {
  expect(sha512("abc").slice(0, 6)).toEqual(new Uint8Array([0xdd, 0xaf, 0x35, 0xa1, 0x93, 0x61]))
  expect(await deriveKeyPair(sha512("salt"))).toEqual(pair)
  expect(other.publicKey).not.toEqual(pair.publicKey)
})

// The sizes give one empty piece, one short piece, one exactly full piece, and three pieces of
// which the last holds a single byte.
test.each([0, 5, MEGABYTE, 2 * MEGABYTE + 1])("%i bytes survive encryption", async (size) => {
  const content = new Uint8Array(size).fill(42)
  await writeFile(path, new Blob([content]))
  const sealed = await encryptFile(path, pair.publicKey)
  // Byte 42 is an asterisk, so a run of them would be content left unencrypted.
  expect(new TextDecoder("latin1").decode(await bytesOf(sealed))).not.toContain("*****")
  const back = await bytesOf(await decryptFile(sealed, pair.privateKey))
  expect(indexedDB.cmp(back, content)).toBe(0)
  await expect(decryptFile(sealed, other.privateKey)).rejects.toThrow()
})

test("a modified encrypted file can't be decrypted, and its signature is invalid", async () => {
  await writeFile(path, new Blob([new Uint8Array(2 * MEGABYTE + 5)]))
  const sealed = await encryptFile(path, pair.publicKey)
  const signature = await signFile(sealed, pair.privateKey)
  expect(await verifyFile(sealed, signature, pair.publicKey)).toBe(true)
  expect(await verifyFile(sealed, signature, other.publicKey)).toBe(false)
  // Without its space this is valid Base64, but for 8 bytes instead of the 64 of a signature.
  expect(await verifyFile(sealed, "no signature", pair.publicKey)).toBe(false)

  const bytes = await bytesOf(sealed)
  // Encryption adds 16 bytes to each piece, so the second one starts at 33 + piece. The last holds
  // 5 + 16 = 21 bytes.
  const piece = MEGABYTE + 16
  // Cutting off the last piece leaves only intact ones, but the second was encrypted as not being
  // the last, so its nonce no longer fits.
  const changes: Record<string, BlobPart[]> = {
    "a bit": [bytes.slice(0, -1), new Uint8Array([bytes.at(-1)! ^ 1])],
    "the last piece cut off": [bytes.slice(0, 33 + 2 * piece)],
    "a piece left out": [bytes.slice(0, 33 + piece), bytes.slice(33 + 2 * piece)],
    "pieces swapped": [
      bytes.slice(0, 33),
      bytes.slice(33 + piece, 33 + 2 * piece),
      bytes.slice(33, 33 + piece),
      bytes.slice(33 + 2 * piece),
    ],
    "something added": [bytes, "x"],
    "nearly all gone": [bytes.slice(0, 20)],
  }
  const changed = `${mediaDirectory}/changed.bin`
  for (const [name, parts] of Object.entries(changes)) {
    await writeFile(changed, new Blob(parts))
    await expect(decryptFile(changed, pair.privateKey), name).rejects.toThrow()
    expect(await verifyFile(changed, signature, pair.publicKey), name).toBe(false)
  }
})
