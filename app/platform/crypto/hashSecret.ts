/**
 * Returns a salted hash of a short secret such as a PIN, with everything that is needed to check
 * the secret later. It takes a noticeable part of a second, so that trying out all PINs is slow.
 */
export const hashSecret = async (secret: string): Promise<string> => {
  const salt = crypto.getRandomValues(new Uint8Array(16))
  const key = await crypto.subtle.importKey(
    "raw",
    new TextEncoder().encode(secret),
    "PBKDF2",
    false,
    ["deriveBits"],
  )
  const settings = { name: "PBKDF2", hash: "SHA-256", salt, iterations: ITERATIONS }
  const hash = new Uint8Array(await crypto.subtle.deriveBits(settings, key, 256))
  return ["pbkdf2-sha256", ITERATIONS, encode(salt), encode(hash)].join("$")
}

const ITERATIONS = 600_000

const encode = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes))
