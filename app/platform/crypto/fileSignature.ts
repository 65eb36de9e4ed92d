import { readFile } from "@/platform/files"
import { halvesOf, loadCurves } from "./keys"

const PIECE = 1024 * 1024

/** Returns the signature in Base64. */
export const signFile = async (path: string, privateKey: Uint8Array): Promise<string> => {
  const { ed25519 } = await loadCurves()
  const signature = ed25519.sign(await digestPieces(path), halvesOf(privateKey).signing)
  return btoa(String.fromCharCode(...signature))
}

export const verifyFile = async (
  path: string,
  signature: string,
  publicKey: Uint8Array,
): Promise<boolean> => {
  const { ed25519 } = await loadCurves()
  const digests = await digestPieces(path)
  try {
    const bytes = Uint8Array.from(atob(signature), (letter) => letter.charCodeAt(0))
    return ed25519.verify(bytes, digests, halvesOf(publicKey).signing)
  } catch {
    // A malformed signature is invalid.
    return false
  }
}

/**
 * The signed data: one hash per piece. Browsers only hash data in memory, and files can be large.
 */
const digestPieces = async (path: string) => {
  const file = await readFile(path)
  const digests = new Uint8Array(Math.ceil(file.size / PIECE) * 64)
  for (let number = 0; number * PIECE < file.size; number++) {
    const piece = await file.slice(number * PIECE, (number + 1) * PIECE).arrayBuffer()
    digests.set(new Uint8Array(await crypto.subtle.digest("SHA-512", piece)), number * 64)
  }
  return digests
}
