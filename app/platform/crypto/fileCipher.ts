import { createFile, makeTemporaryPath, readFile } from "@/platform/files"
import { halvesOf, loadCurves } from "./keys"

/*
 * The format of an encrypted file: one byte for its version, the public key of a pair made for this
 * file only, then the content in pieces. The nonce of each piece contains its number and whether it
 * is the last one, so that no piece can be changed, moved, removed or added.
 */
const VERSION = 1
const HEADER = 33
const PIECE = 1024 * 1024
const SEAL = 16

/** Returns the path of a new temporary file. */
export const encryptFile = async (path: string, publicKey: Uint8Array): Promise<string> => {
  const { x25519 } = await loadCurves()
  const receiver = halvesOf(publicKey).encryption
  const { secretKey, publicKey: own } = x25519.keygen()
  const key = await deriveKey(x25519.getSharedSecret(secretKey, receiver), own, receiver)
  const content = await readFile(path)
  return writePieces(content, PIECE, new Uint8Array([VERSION, ...own]), (piece, nonce) =>
    crypto.subtle.encrypt(nonce, key, piece),
  )
}

/**
 * Returns the path of a new temporary file. Rejects, and leaves no file, if any byte was modified.
 */
export const decryptFile = async (path: string, privateKey: Uint8Array): Promise<string> => {
  const { x25519 } = await loadCurves()
  const file = await readFile(path)
  const header = new Uint8Array(await file.slice(0, HEADER).arrayBuffer())
  if (header[0] !== VERSION || header.length < HEADER) throw new Error("This file isn't encrypted")
  const sender = header.subarray(1)
  const own = halvesOf(privateKey).encryption
  const secret = x25519.getSharedSecret(own, sender)
  const key = await deriveKey(secret, sender, x25519.getPublicKey(own))
  return writePieces(file.slice(HEADER), PIECE + SEAL, new Uint8Array(), (piece, nonce) =>
    crypto.subtle.decrypt(nonce, key, piece),
  )
}

const deriveKey = async (secret: Uint8Array, sender: Uint8Array, receiver: Uint8Array) => {
  const material = await crypto.subtle.importKey("raw", new Uint8Array(secret), "HKDF", false, [
    "deriveKey",
  ])
  return crypto.subtle.deriveKey(
    {
      name: "HKDF",
      hash: "SHA-256",
      salt: new Uint8Array([...sender, ...receiver]),
      info: new TextEncoder().encode("file"),
    },
    material,
    { name: "AES-GCM", length: 256 },
    false,
    ["encrypt", "decrypt"],
  )
}

/** An empty file has one empty piece. */
const writePieces = async (
  content: Blob,
  size: number,
  header: Uint8Array<ArrayBuffer>,
  convert: (piece: ArrayBuffer, nonce: AesGcmParams) => Promise<ArrayBuffer>,
) => {
  const path = await makeTemporaryPath()
  const file = await createFile(path)
  try {
    await file.write(header)
    for (let start = 0, number = 0; start === 0 || start < content.size; start += size, number++) {
      const piece = await content.slice(start, start + size).arrayBuffer()
      const nonce = nonceOf(number, start + size >= content.size)
      await file.write(new Uint8Array(await convert(piece, nonce)))
    }
  } catch (error) {
    await file.discard()
    throw error
  }
  await file.finish()
  return path
}

const nonceOf = (number: number, isLast: boolean): AesGcmParams => {
  const iv = new Uint8Array(12)
  new DataView(iv.buffer).setUint32(0, number)
  iv[11] = Number(isLast)
  return { name: "AES-GCM", iv }
}
