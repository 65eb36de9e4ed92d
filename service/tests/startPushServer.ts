import { createDecipheriv, createECDH, hkdfSync, randomBytes } from "node:crypto"
import { once } from "node:events"
import { createServer, type IncomingMessage, type ServerResponse } from "node:http"
import type { AddressInfo } from "node:net"
import { readBody } from "../http/exchange.ts"

/**
 * Stands for a browser and the push server of its maker. `token` is the browser's subscription, with
 * which a client registers its device.
 */
export const startPushServer = async () => {
  const keys = createECDH("prime256v1")
  const publicKey = keys.generateKeys()
  const auth = randomBytes(16)
  const server = createServer().listen(0, "127.0.0.1")
  await once(server, "listening")
  const { port } = server.address() as AddressInfo

  /** The text of the next push message, which is answered with `status`. */
  const next = async (status = 201): Promise<string> => {
    const [request, response] = (await once(server, "request")) as [IncomingMessage, ServerResponse]
    const body = await readBody(request, 4096)
    response.writeHead(status).end()
    return decrypt(body)
  }

  /** As RFC 8188 and RFC 8291 say: salt, size of the records, the sender's key, one record. */
  const decrypt = (body: Buffer): string => {
    const salt = body.subarray(0, 16)
    const senderKey = body.subarray(21, 21 + body[20]!)
    const record = body.subarray(21 + body[20]!)
    const info = Buffer.concat([Buffer.from("WebPush: info\0"), publicKey, senderKey])
    const secret = hkdfSync("sha256", keys.computeSecret(senderKey), auth, info, 32)
    const derive = (name: string, size: number) =>
      Buffer.from(
        hkdfSync("sha256", Buffer.from(secret), salt, `Content-Encoding: ${name}\0`, size),
      )
    const cipher = createDecipheriv("aes-128-gcm", derive("aes128gcm", 16), derive("nonce", 12))
    cipher.setAuthTag(record.subarray(-16))
    const text = Buffer.concat([cipher.update(record.subarray(0, -16)), cipher.final()])
    return text.subarray(0, text.lastIndexOf(2)).toString()
  }

  const token = JSON.stringify({
    endpoint: `http://127.0.0.1:${port}/device`,
    keys: { p256dh: publicKey.toString("base64url"), auth: auth.toString("base64url") },
  })
  return { token, next, stop: () => server.close() }
}
