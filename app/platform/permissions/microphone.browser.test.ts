/*
 * Fakes the browser's permission state and its microphone to check how the two are combined into
 * one status.
 */
import { afterEach, expect, test, vi } from "vitest"
import { checkMicrophone, requestMicrophone } from "./microphone"

afterEach(() => vi.restoreAllMocks())

const browserSays = (state: PermissionState) =>
  vi.spyOn(navigator.permissions, "query").mockResolvedValue({ state } as never)

test("a permanent refusal is reported as blocked", async () => {
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockRejectedValue(new Error("refused"))
  browserSays("prompt")
  expect(await checkMicrophone()).toBe("denied")
  expect(await requestMicrophone()).toBe("denied")
  browserSays("denied")
  expect(await requestMicrophone()).toBe("blocked")
})

// Has to stay behind the test above: the grant is remembered in a variable of the module, which
// nothing resets, and "denied" would then become "granted".
test("a grant is remembered if the browser forgets it, and asking doesn't record anything", async () => {
  browserSays("prompt")
  const stop = vi.fn()
  const stream = { getTracks: () => [{ stop }] } as unknown as MediaStream
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockResolvedValue(stream)
  expect(await requestMicrophone()).toBe("granted")
  expect(stop).toHaveBeenCalledOnce()
  expect(await checkMicrophone()).toBe("granted")
  // A refusal in the browser outweighs the remembered grant.
  browserSays("denied")
  expect(await checkMicrophone()).toBe("blocked")
})
