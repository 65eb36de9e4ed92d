import { type AddressInfo, connect, createServer, type Socket } from "node:net"

const BITS_PER_MS = 9000
/** In ms, for each direction. */
const DELAY = 50

/**
 * Forwards connections to a local server at the speed of a mobile network, and returns the new
 * address. The browser's own throttling would leave out the service worker, whose downloads slow
 * down those of the page.
 */
export const openSlowNetwork = async (address: string) => {
  const { hostname, port } = new URL(address)
  /** When the data sent so far has left. All connections share the bandwidth. */
  let free = 0
  const forward = (from: Socket, to: Socket) => {
    // Timers that end in the same millisecond can change places, but the data must not.
    const parts: Buffer[] = []
    const send = () => {
      const part = parts.shift()!
      if (to.writable) to.write(part)
    }
    from.on("data", (data) => {
      parts.push(data)
      const now = performance.now()
      free = Math.max(free, now) + (data.length * 8) / BITS_PER_MS
      // Read the next part only when this one has left, so that the connections take turns.
      from.pause()
      setTimeout(() => from.resume(), free - now)
      setTimeout(send, free - now + DELAY)
    })
    // After the last data.
    from.on("close", () => setTimeout(() => to.end(), free - performance.now() + 2 * DELAY))
    from.on("error", () => from.destroy())
  }
  const server = createServer((phone) => {
    const service = connect(Number(port), hostname)
    forward(phone, service)
    forward(service, phone)
  })
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve))
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`,
    close: () => server.close(),
  }
}
