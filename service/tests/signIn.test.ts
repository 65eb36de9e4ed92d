import { afterAll, beforeAll, expect, test } from "vitest"
import { startService } from "./startService.ts"

let service: Awaited<ReturnType<typeof startService>>
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.stop())

const askForCode = async (authOrigin: string) => {
  const body = { authOrigin, uniqueDeviceId: "device", transport: "SMS", client: "ANDROID" }
  expect((await service.ask("POST /api/v1/registration/phone", { body })).status).toBe(200)
  return /: (\d{4})$/.exec(service.lines.at(-1) ?? "")?.[1]
}

test("a number and the code from the terminal open a session", async () => {
  const authOrigin = "+4915110000001"
  const code = await askForCode(authOrigin)
  const { data } = await service.ask(`PUT /api/v1/registration/phone/code/${code}`, {
    body: { authOrigin, password: "secret" },
  })
  const token = btoa(`${data.deviceId}:secret`)

  const profile = await service.ask("GET /api/v1/accounts/profile", { token })
  expect(profile.data).toMatchObject({ authOrigin, name: null, type: "USER" })
  expect((await service.ask("GET /api/v1/encryption-salt", { token })).data).toMatch(/^.{32,}$/)

  const again = `PUT /api/v1/registration/phone/code/${code}`
  expect((await service.ask(again, { body: { authOrigin, password: "x" } })).status).toBe(400)
  const wrong = btoa(`${data.deviceId}:other`)
  expect((await service.ask("GET /api/v1/accounts/profile", { token: wrong })).status).toBe(401)
})
