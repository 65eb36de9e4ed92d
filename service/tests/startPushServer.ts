import { createDecipheriv, createECDH, hkdfSync, randomBytes } from "node:crypto"
import { once } from "node:events"
import { createServer } from "node:http"
import type { AddressInfo } from "node:net"
import { readBody } from "../http/exchange.ts"

/**
 * Stands for a browser and the push server of its maker. `token` is the browser's subscription, by
 * which a client registers its device.
 */
export const startPushServer = async () => {
  const keys = createECDH("prime256v1")
  const publicKey = keys.generateKeys()
  const auth = randomBytes(16)
  const received: string[] = []
  const server = createServer(async (request, response) => {
    const text = decrypt(await readBody(request, 4096))
    response.writeHead(request.url === "/ended" ? 410 : 201).end(() => received.push(text))
  }).listen(0, "127.0.0.1")
  await once(server, "listening")
  const { port } = server.address() as AddressInfo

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

  const subscribe = (path: string) =>
    JSON.stringify({
      endpoint: `http://127.0.0.1:${port}/${path}`,
      keys: { p256dh: publicKey.toString("base64url"), auth: auth.toString("base64url") },
    })
  return {
    token: subscribe("device"),
    /** After its first message the browser ends this one. */
    endedToken: subscribe("ended"),
    /** The texts of the push messages. */
    received,
    stop: () => server.close(),
  }
}
