/*
 * Records real sound in the browser with `useRecord`, from a generated tone in place of a
 * microphone. The tests follow a recording from `prepare` through the countdown to `stop`, or
 * interrupt it by unmounting the component. They check that the microphone is released and who
 * gets the file. A test must plug in the microphone before it calls `prepare`.
 */
import { afterEach, expect, test, vi } from "vitest"
import { userEvent } from "vitest/browser"
import { deleteFile, fileExists, readFile } from "@/platform/files"
import { drawHook } from "@/testing/drawHook"
import { render } from "@/testing/render"
import { useRecord } from "./useRecord"

afterEach(() => {
  vi.restoreAllMocks()
})

const soon = (check: () => unknown) => vi.waitFor(check, { interval: 5 })

/** Simulates a microphone that records a tone. Returns a function to check whether it is in use. */
const plugInMicrophone = async () => {
  // Browsers only allow sound after the user has clicked.
  await userEvent.click(document.body)
  const audio = new AudioContext()
  const tone = audio.createOscillator()
  // `connect` returns the node it was given, here the one that offers the tone as a stream.
  const { stream } = tone.connect(
    audio.createMediaStreamDestination(),
  ) as MediaStreamAudioDestinationNode
  tone.start()
  // On a busy machine, the sound starts late.
  await soon(() => expect(audio.currentTime).toBeGreaterThan(0))
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockResolvedValue(stream)
  // The microphone counts as in use until all tracks of the stream have been stopped.
  return { isOpen: () => stream.getTracks().some(({ readyState }) => readyState === "live") }
}

test("a voice message is recorded after the delay, and its file belongs to the caller", async () => {
  const microphone = await plugInMicrophone()
  const onInterrupt = vi.fn()
  // The delay is in seconds, so recording starts by itself 50 ms after `prepare`. `elapsed` and
  // `duration` are in milliseconds.
  const steps = drawHook(() => useRecord({ delay: 0.05, onInterrupt }))
  const record = async () => {
    expect(await steps[0]!.prepare()).toBe(true)
    await soon(() => expect(steps[0]!.canRecord).toBe(true))
    await soon(() => expect(steps[0]!.elapsed).toBeGreaterThan(300))
  }
  await record()
  const recording = await steps[0]!.stop()
  expect(microphone.isOpen()).toBe(false)
  expect(recording!.duration).toBeGreaterThan(300)
  expect((await readFile(recording!.path)).size).toBeGreaterThan(1000)

  // Stopping has ended the tracks of the first stream, and ended tracks can't be started again.
  await plugInMicrophone()
  await record()
  // Unmounts the component during the recording. The hook then stops the recorder and hands the
  // file to `onInterrupt`, as nobody is left to call `stop`.
  render(null)
  await soon(() => expect(onInterrupt).toHaveBeenCalledOnce())
  expect(await fileExists(onInterrupt.mock.calls[0]![0].path)).toBe(true)
})

test("on a full device, a recording is kept until the page is closed", async () => {
  await plugInMicrophone()
  const steps = drawHook(() => useRecord({ delay: 0.05 }))
  await steps[0]!.prepare()
  await soon(() => expect(steps[0]!.elapsed).toBeGreaterThan(300))
  // From here on, messages to a worker fail as if the storage were full, so `stop` has to keep the
  // sound in another way.
  vi.spyOn(Worker.prototype, "postMessage").mockImplementation(() => {
    throw new DOMException("Full", "QuotaExceededError")
  })
  const { path } = (await steps[0]!.stop())!
  expect((await readFile(path)).size).toBeGreaterThan(1000)
  await deleteFile(path)
  expect(await fileExists(path)).toBe(false)
})

test("a cancelled recording releases the microphone", async () => {
  const microphone = await plugInMicrophone()
  const steps = drawHook(() => useRecord({ delay: 0.05 }))
  // Not awaited, so that the component disappears while the recorder is still being prepared.
  // `prepare` then finds that its recorder is no longer the current one, and resolves with false.
  const prepared = steps[0]!.prepare()
  render(null)
  expect(await prepared).toBe(false)
  expect(microphone.isOpen()).toBe(false)
  expect(await steps[0]!.stop()).toBeUndefined()
})
