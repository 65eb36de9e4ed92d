import { appendFileSync } from "node:fs"
import { generateVAPIDKeys } from "web-push"

/** Browsers accept push messages only from the sender whose public key the client subscribed with. */
export type PushKeys = { publicKey: string; privateKey: string }

/** The keys of the settings. On the first start there are none: new ones are added to `file`. */
export const readPushKeys = (
  settings: Readonly<Record<string, string | undefined>>,
  file: string,
): PushKeys => {
  const { PUSH_PUBLIC_KEY: publicKey, PUSH_PRIVATE_KEY: privateKey = "" } = settings
  if (publicKey) return { publicKey, privateKey }
  const keys = generateVAPIDKeys()
  const lines = [`PUSH_PUBLIC_KEY=${keys.publicKey}`, `PUSH_PRIVATE_KEY=${keys.privateKey}`]
  appendFileSync(file, `\n${lines.join("\n")}\n`, { mode: 0o600 })
  return keys
}
