/*
 * Drives the HTTP client in a browser against a local service whose replies `control` can replace,
 * delay or drop. One client signed in as Ann serves most calls. A fault is set and awaited before
 * the call that should meet it, and `times: 1` lets it run out after one request. Timers and spies
 * are put back after each test, so that faked ones don't reach the next.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest"
import { API_ENDPOINT, RoomType } from "@/foundation"
import { ForeignReplyError, isUnanswered } from "@/platform/http"
import { requestEarly } from "@/platform/http/earlyRequests"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { HttpClient } from "./HttpClient"

const http = new HttpClient()
let ann: SignedIn

beforeAll(async () => {
  ann = await signIn()
  http.baseURL = API_ENDPOINT
  http.setAuthorization(`Basic ${ann.token}`)
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test("credentials are only sent to the service", async () => {
  const { status, data } = await http.getProfile()
  expect([status, data.id, data.name]).toEqual([200, String(ann.id), "Ann"])
  // The same address written out in full gets 401: the authorization set on the client goes along
  // with endpoint paths, not with a full address passed to `get`.
  const elsewhere = http.get(`${API_ENDPOINT}/accounts/profile`)
  await expect(elsewhere).rejects.toMatchObject({ response: { status: 401 } })

  const fresh = new HttpClient()
  fresh.baseURL = API_ENDPOINT
  await expect(fresh.getProfile()).rejects.toMatchObject({ response: { status: 401 } })
  const headers = { Authorization: `Basic ${ann.token}` }
  await expect(fresh.getProfile({ headers })).resolves.toMatchObject({ status: 200 })
})

test("replies of both versions of the service are cast to records", async () => {
  const { data: room } = await http.createRoom({ type: RoomType.GROUP, name: "Cooking" })
  expect(room).toMatchObject({ name: "Cooking", type: "GROUP", creatorId: String(ann.id) })
  const topic = { roomId: room.id, name: "Soups" }
  expect((await http.createTopic(topic)).data).toMatchObject(topic)
  // Depends on the first creation having succeeded, which is what makes the name taken in this
  // room.
  await expect(http.createTopic(topic)).rejects.toMatchObject({
    response: { data: { error: "TopicAlreadyExists", message: "Topic already exists" } },
  })

  const history = await http.getMessagesBySynced(room.id)
  expect(history.data.map(({ type }) => type)).toContain("ROOM_CREATED")
  expect((await http.getDeepLink(room.id)).data).toMatch(/^https?:/)
})

test("a salt can be short or consist of digits, and other replies are refused", async () => {
  expect((await http.getEncryptionSalt()).data).toMatch(/^[^"]+$/)
  const answer = { request: "GET /v1/encryption-salt", status: 200, times: 1 }
  // Read as a JSON number, the first salt has more digits than a double keeps and would come back
  // as 12345678901234567000.
  for (const salt of ["12345678901234567890", "c2hvcnQhIQ=="]) {
    await control("fault", ann, { ...answer, body: salt })
    expect((await http.getEncryptionSalt()).data).toBe(salt)
  }
  // `{}` contains no space or angle bracket, so it is refused for decoding to an object, not by
  // the pattern.
  for (const body of ["<html>", "", "{}", "Service is starting, please wait"]) {
    await control("fault", ann, { ...answer, body })
    await expect(http.getEncryptionSalt(), body).rejects.toThrow(ForeignReplyError)
  }
})

test("errors tell whether the service has answered", async () => {
  const page = "<html>Bad gateway</html>"
  await control("fault", ann, { request: "POST /v1/accounts", status: 502, body: page, times: 1 })
  await expect(http.getUsersByIds(["1"])).rejects.toMatchObject({
    message: "Request failed with status code 502",
    response: { status: 502, data: page },
  })

  // The fault covers one request, so a second sending would have succeeded; the rejection shows
  // that there was none.
  await control("fault", ann, { request: "POST /v1/accounts", drop: true, times: 1 })
  const lost = await http.getUsersByIds(["1"]).catch((error) => error)
  expect(lost.response).toBeUndefined()
  expect(JSON.stringify(lost)).not.toContain(ann.token)

  await control("fault", ann, {
    request: "POST /v1/accounts",
    status: 200,
    body: "<html>",
    times: 1,
  })
  await expect(http.getUsersByIds(["1"])).rejects.toThrow(ForeignReplyError)

  // `..` survives URL encoding and would be resolved to the parent path, so such an id would
  // select another endpoint.
  await expect(http.getRoomById("..")).rejects.toThrow("There is no path /rooms/..")
})

test("data that was requested early is used once, unless that request has failed", async () => {
  const authorization = `Basic ${ann.token}`
  const config = { headers: { Authorization: authorization } }
  const answer = { request: "GET /v1/encryption-salt", status: 200, times: 1 }
  const ask = () => requestEarly(`${API_ENDPOINT}/encryption-salt`, authorization)

  await control("fault", ann, { ...answer, body: "an-early-salt-for-ann" })
  ask()
  expect((await http.getEncryptionSalt(config)).data).toBe("an-early-salt-for-ann")
  expect((await http.getEncryptionSalt(config)).data).not.toBe("an-early-salt-for-ann")

  // The early request uses up the fault, so the client's own request afterwards is answered
  // normally.
  await control("fault", ann, { request: answer.request, drop: true, times: 1 })
  ask()
  expect((await http.getEncryptionSalt(config)).status).toBe(200)
})

test("a cancelled request rejects, and can be recognised as cancelled", async () => {
  await control("fault", ann, { request: "GET /v1/accounts/profile/alias", delay: 300 })
  const call = http.checkUserLinkAlias({ linkAlias: "ann-cooks" })
  const other = http.checkUserLinkAlias({ linkAlias: "ann-bakes" })
  call.cancel()
  const error = await call.catch((reason) => reason)
  // A call recognises its own cancellation, not that of its neighbour, which went to the same
  // address and still gets its reply.
  expect([call.isCancelled(error), other.isCancelled(error)]).toEqual([true, false])
  expect((await other).data).toBe(true)
})

test("a request without an answer is sent again if that does no harm", async () => {
  const requests = ["GET /v1/accounts/profile", "POST /v1/rooms", "POST /v1/rooms/group"]
  for (const request of requests) await control("fault", ann, { request, delay: 3000, times: 1 })
  // Just these two are faked: `performance.now` keeps real time for the limit below, and the
  // service's delays are real too.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  const send = vi.spyOn(XMLHttpRequest.prototype, "send")
  const began = performance.now()
  const reads = [http.getProfile(), http.syncRooms()]
  const creation = http.createRoom({ type: RoomType.GROUP, name: "Bakers" })
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(3))
  vi.advanceTimersByTime(10_000)
  await Promise.all(reads)
  expect(performance.now() - began).toBeLessThan(3000)
  // Three first sendings plus one repeat for each of the two reads, although `syncRooms` is a
  // POST. The creation keeps waiting for its delayed reply.
  expect(send).toHaveBeenCalledTimes(5)
  await creation
  expect(send).toHaveBeenCalledTimes(5)
})

test("a change without an answer fails in the end, because it may have been made", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] })
  // Nothing leaves the browser, so no reply can arrive and the client's own time limit has to end
  // the call.
  const send = vi.spyOn(XMLHttpRequest.prototype, "send").mockImplementation(() => {})
  const creation = http.createRoom({ type: RoomType.GROUP, name: "Bakers" }).catch((error) => error)
  await vi.waitFor(() => expect(send).toHaveBeenCalled())
  vi.advanceTimersByTime(60_000)
  expect(isUnanswered(await creation)).toBe(true)
  expect(send).toHaveBeenCalledOnce()
})
