import { createServer } from "node:http"
import type { AddressInfo } from "node:net"
import { createService } from "../createService.ts"

/** Runs a service of its own on a free port. */
export const startService = async () => {
  const lines: string[] = []
  const service = createService((line) => lines.push(line))
  const server = createServer((request, response) =>
    service.handle(request, response, () => {
      response.statusCode = 404
      response.end("not the service's")
    }),
  )
  server.on("upgrade", service.upgrade)
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve))
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`

  const ask = async (
    request: string,
    { body, token, headers }: { body?: unknown; token?: string; headers?: HeadersInit } = {},
  ) => {
    const [method, path] = request.split(" ")
    const response = await fetch(address + path, {
      method,
      headers: { ...(token && { Authorization: `Basic ${token}` }), ...headers },
      body: body === undefined ? undefined : JSON.stringify(body),
    })
    const text = await response.text()
    // biome-ignore lint/suspicious/noExplicitAny: tests read replies of every shape.
    return { status: response.status, data: text ? (JSON.parse(text) as any) : undefined }
  }

  return { address, lines, ask, stop: () => server.close() }
}
