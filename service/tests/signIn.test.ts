/*
 * Checks the ways to get an account: by phone number, by user name and password, and by the
 * sign-up page. In each case the client obtains a code and exchanges it for a device id, sending
 * along a password of its choice. The phone test then uses both as credentials. Two further tests
 * cover wrong codes and requests from other sites.
 */
import { afterAll, beforeAll, expect, test } from "vitest"
import { startService } from "./startService.ts"

let service: Awaited<ReturnType<typeof startService>>
beforeAll(async () => {
  service = await startService()
})
afterAll(() => service.stop())

test("a user signs in with a phone number and the code from the terminal", async () => {
  const authOrigin = "+4915110000001"
  await service.ask("POST /api/v1/registration/phone", {
    body: { authOrigin, uniqueDeviceId: "device", transport: "SMS", client: "ANDROID" },
  })
  // The code is read from the end of the last line that the service printed, four digits after a
  // colon and a blank, and must be the one that `control` returns.
  const code = /: (\d{4})$/.exec(service.lines.at(-1) ?? "")?.[1]
  expect(await service.control("code", { phone: authOrigin })).toEqual({ code })

  const verify = `PUT /api/v1/registration/phone/code/${code}`
  const { data } = await service.ask(verify, { body: { authOrigin, password: "secret" } })
  // The device id serves as the user name here, and the password must be the one sent with the
  // code.
  const askWith = (request: string, password: string) =>
    service.ask(request, {
      headers: { Authorization: `Basic ${btoa(`${data.deviceId}:${password}`)}` },
    })
  const profile = await askWith("GET /api/v1/accounts/profile", "secret")
  expect(profile.data).toMatchObject({ authOrigin, name: null, type: "USER" })
  expect((await askWith("GET /api/v1/encryption-salt", "secret")).data).toMatch(/^.{32,}$/)
  expect((await askWith("GET /api/v1/accounts/profile", "other")).status).toBe(401)

  // A code works only once, even for the same number.
  const again = await service.ask(verify, { body: { authOrigin, password: "other" } })
  expect(again.status).toBe(400)
})

test("a code expires after five wrong attempts", async () => {
  const authOrigin = "+4915110000002"
  const body = { authOrigin, uniqueDeviceId: "device", password: "secret" }
  await service.ask("POST /api/v1/registration/phone", { body })
  const { code } = await service.control("code", { phone: authOrigin })
  const verify = (tried: string) =>
    service.ask(`PUT /api/v1/registration/phone/code/${tried}`, { body })
  for (let tries = 0; tries < 5; tries += 1) expect((await verify("0000")).status).toBe(400)
  // This is the right code, so the refusal must come from the five attempts before it.
  expect((await verify(code)).status).toBe(400)
})

// A different port makes a different origin, even on the same host. The third case has no
// `Origin`, so it has to be recognised by its `Sec-Fetch` headers.
test.each([
  ["a foreign page", { Origin: "http://evil.test" }],
  ["a page on another port", { Origin: "http://127.0.0.1:1" }],
  ["a picture on a foreign page", { "Sec-Fetch-Site": "cross-site", "Sec-Fetch-Mode": "no-cors" }],
])("%s is refused", async (_, headers) => {
  expect((await service.ask("POST /control/sign-in", { headers, body: {} })).status).toBe(403)
  expect((await service.ask("GET /api/v1/public/version/android", { headers })).status).toBe(403)
})

test("a user signs in with a user name and a password", async () => {
  const enter = (username: string, password: string) =>
    service.ask("POST /api/zek/signin", { body: { username, password } })
  const { code } = (await enter("ana", "right")).data
  const body = { authOrigin: code, password: "secret", uniqueDeviceId: "secret", transport: "ZEK" }
  const register = () => service.ask("POST /api/v1/registration/zek", { body })
  expect((await register()).data.deviceId).toBeTruthy()
  expect((await register()).status).toBe(400)
  // `code` holds the reason for the refusal here, in the place where a successful answer has the
  // code for registering.
  expect((await enter("ana", "wrong")).data.code).toBe("NotAuthorizedException")
  expect((await enter("nobody", "any")).data.code).toBe("USER_NOT_FOUND")
})

test("the sign-up page leads back to the client with a code, and nowhere else", async () => {
  // The redirect isn't followed, so that the test can read the code and the state from `Location`.
  const signUp = (target: string) =>
    fetch(
      `${service.address}/pages/zek/signup?state=7&redirect_uri=${encodeURIComponent(target)}`,
      {
        method: "POST",
        body: new URLSearchParams({ username: "maya", password: "right" }),
        redirect: "manual",
      },
    )
  const reply = await signUp(`${service.address}/auth/zek/verify`)
  const { pathname, searchParams } = new URL(reply.headers.get("Location")!)
  expect([pathname, searchParams.get("state")]).toEqual(["/auth/zek/verify", "7"])
  const body = { authOrigin: searchParams.get("code"), password: "secret" }
  const { data } = await service.ask("POST /api/v1/registration/zek", { body })
  expect(data.deviceId).toBeTruthy()
  expect((await signUp("https://evil.test/")).status).toBe(400)
})
