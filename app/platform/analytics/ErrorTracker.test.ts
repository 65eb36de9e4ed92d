/*
 * Checks which failures are reported, in which words, and where they end up. Without a connected
 * provider, reports go to the console, which a spy silences and records; with one, they go to its
 * `create`. The set of errors already reported lasts across these tests, so each case needs its
 * own description.
 */
import { beforeEach, expect, test, vi } from "vitest"
import { HttpError } from "../http"
import { connectErrorTracker, ErrorTracker, ignoreUnreachable, reporting } from "."

const log = vi.spyOn(console, "error").mockReturnValue()
const lines = () => log.mock.calls.map((parts) => parts.join(" "))

// Forgets the recorded calls but keeps the console silenced.
beforeEach(() => {
  log.mockClear()
})

test("a failed background task appears once, with what was attempted, but without secrets", async () => {
  // The same failure three times must leave a single line.
  for (let count = 0; count < 3; count++)
    await Promise.reject(new Error("No space left")).catch(reporting("store a draft"))
  // The parser's own message may quote its input, so the expected line has a fixed text instead.
  const parse = async () => JSON.parse("a secret")
  await parse().catch(reporting("read a token"))
  reporting("upload a file")(new HttpError("a secret", { status: 400, data: "a secret" }))
  expect(lines()).toEqual([
    "Failed to store a draft: Error: No space left",
    "Failed to read a token: SyntaxError: The text is no valid JSON",
    "Failed to upload a file: HttpError: The service has answered with status 400",
  ])
})

const refusal = (status: number) => new HttpError("refused", { status, data: {} })

test.each([
  ["no answer", new HttpError("Network Error"), false],
  ["a gateway without a service", refusal(503), false],
  ["a room that the viewer has left", refusal(403), false],
  ["a cancelled transfer", new Error("canceled"), false],
  ["a wrong request", refusal(400), true],
  ["a fault of the client", new TypeError("room is undefined"), true],
])("a request that is repeated: %s", (name, error, isReported) => {
  // The name makes each description unique; a repeated one would be dropped as already reported.
  ignoreUnreachable(`fetch ${name}`)(error)
  expect(lines()).toHaveLength(isReported ? 1 : 0)
})

test("an error tracker replaces the console", () => {
  const create = vi.fn()
  connectErrorTracker({ create, setUserId: vi.fn(), setVersion: vi.fn() })
  const cause = new Error("No space left")
  reporting("delete a file")(cause)
  ErrorTracker.create(new HttpError("a secret", { status: 400, data: "a secret" }))
  // The provider is shared module state, so it is removed again. No waiting is needed before that,
  // because `create` is called synchronously.
  connectErrorTracker(undefined)
  expect(create.mock.calls).toEqual([
    [new Error("Failed to delete a file", { cause })],
    [new HttpError("The service has answered with status 400")],
  ])
  expect(log).not.toHaveBeenCalled()
})
