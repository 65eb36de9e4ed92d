/*
 * Plays generated sound files in a real browser and reads the outcome from the page, through the
 * time texts and the pressed state of the buttons. Two clips are uploaded once and shared by the
 * tests, while each test renders its own provider and so begins with nothing playing. The cases
 * cover the change from one clip to the next, interruptions, a retry after a failed fetch, and the
 * ownership of local files.
 */
import { createRef } from "react"
import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { AudioPlayerProvider } from "@/data/hooks"
import { api, signInForAll } from "@/data/hooks/testSession"
import { CompressionLevel, generateId } from "@/foundation"
import { fileExists, mediaDirectory, writeFile } from "@/platform/files"
import { VoiceRecorder } from "@/platform/media"
import { CoverableScreen, coverScreen } from "@/testing/coverScreen"
import { makeSound } from "@/testing/media"
import { render } from "@/testing/render"
import { AudioPlayerContainer } from "."

signInForAll()

/** The addresses of two voice messages. */
let clips: string[]
// One second lets a test wait for the end of a clip, and 75 seconds keep the other one playing
// during the checks. `Promise.all` keeps the order, so the short clip is always `clips[0]`.
beforeAll(async () => {
  clips = await Promise.all(
    [1, 75].map(async (seconds) => {
      const url = `${mediaDirectory}/${generateId()}.wav`
      await writeFile(url, makeSound(seconds))
      const file = { url, name: "voiceMessage.wav" }
      return (await api.uploadFile({ file, compressionLevel: CompressionLevel.RAW })).url
    }),
  )
})

const buttons = page.getByRole("button", { name: "Play" })
/**
 * The label stays "Play" in both states, so only `aria-pressed` tells them apart. A loading clip
 * has no button, so the index is reliable only once the clips before it have loaded.
 */
const isPlaying = (index: number) =>
  buttons.nth(index).element().getAttribute("aria-pressed") === "true"

/** Like in a chat, the second clip starts when the first one has ended. */
const show = () => {
  const next = createRef<{ onPlayPause: () => void }>()
  const onFinish = vi.fn(() => next.current?.onPlayPause())
  render(
    <CoverableScreen>
      <AudioPlayerProvider>
        <AudioPlayerContainer url={clips[0]} onFinish={onFinish} />
        <AudioPlayerContainer url={clips[1]} playerRef={next} />
      </AudioPlayerProvider>
    </CoverableScreen>,
  )
  return onFinish
}

test("the next voice message starts after the previous one", async () => {
  const onFinish = show()
  // Waits for the duration, because the button appears only after loading.
  await expect.element(page.getByText("0:00/0:01")).toBeVisible()
  await buttons.first().click()
  await expect.poll(() => isPlaying(0)).toBe(true)
  await expect.poll(() => isPlaying(1)).toBe(true)
  expect(onFinish).toHaveBeenCalledOnce()
  // Starting the second clip in `onFinish` replaces the first one in the provider. When the first
  // then leaves, it finds another player's id and doesn't stop its successor.
  expect(isPlaying(0)).toBe(false)
  await expect.element(page.getByText("0:00/0:01")).toBeVisible()
  await expect.element(page.getByText("0:01/1:15")).toBeVisible()
})

test("only one clip plays at a time, an interrupted one starts again, and videos and recordings stop it, but not other screens", async () => {
  show()
  await expect.element(page.getByText("0:00/1:15")).toBeVisible()
  // Nothing plays yet, so the position is only remembered and passed on at the start. Positions
  // are rounded up, so `0:31` appears soon after playback begins at 30.
  await page.getByRole("slider").nth(1).fill("30")
  await expect.element(page.getByText("0:30/1:15")).toBeVisible()
  await buttons.nth(1).click()
  await expect.element(page.getByText("0:31/1:15")).toBeVisible()
  // This time the clip is playing, so the slider moves the player itself. The pause below must
  // keep that position, and `1:11` proves that playback resumed from there.
  await page.getByRole("slider").nth(1).fill("70")
  await expect.element(page.getByText("1:10/1:15")).toBeVisible()
  await buttons.nth(1).click()
  await expect.poll(() => isPlaying(1)).toBe(false)
  await buttons.nth(1).click()
  await expect.element(page.getByText("1:11/1:15")).toBeVisible()
  const video = document.createElement("video")
  document.body.append(video)
  // The event alone has to pause the clip; the video has no source and never plays.
  video.dispatchEvent(new Event("play"))
  await expect.poll(() => isPlaying(1)).toBe(false)
  video.remove()

  await buttons.nth(1).click()
  await expect.poll(() => isPlaying(1)).toBe(true)
  const recorder = new VoiceRecorder("answer")
  // Preparing is enough to pause the clip, before any recording starts.
  await recorder.prepare()
  await expect.poll(() => isPlaying(1)).toBe(false)
  recorder.destroy()

  await buttons.first().click()
  await expect.poll(() => [isPlaying(0), isPlaying(1)]).toEqual([true, false])
  // The chosen position was reset when the clip started, so an interrupted clip returns to zero
  // and not to 30 or 71.
  await expect.element(page.getByText("0:00/1:15")).toBeVisible()

  await buttons.nth(1).click()
  coverScreen(true)
  // `0:02` needs more than a second of playback, so the clip has gone on under the other screen.
  await expect.element(page.getByText("0:02/1:15")).toBeVisible()
  coverScreen(false)

  // The page can't really be hidden here, so the test replaces the getter and sends the event
  // itself. The getter is restored before the second event, so that listeners see a visible page
  // again.
  vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden")
  document.dispatchEvent(new Event("visibilitychange"))
  await expect.poll(() => isPlaying(1)).toBe(false)
  vi.restoreAllMocks()
  document.dispatchEvent(new Event("visibilitychange"))
})

test("a clip that couldn't be fetched can be played when the network returns", async () => {
  // Only the first call fails. The retry caused by the `online` event reaches the real method.
  vi.spyOn(api, "getDecryptedPath").mockResolvedValueOnce(undefined)
  render(
    <AudioPlayerProvider>
      <AudioPlayerContainer url={clips[0]} />
    </AudioPlayerProvider>,
  )
  await expect.element(page.getByText("Error")).toBeVisible()
  dispatchEvent(new Event("online"))
  await expect.element(page.getByText("0:00/0:01")).toBeVisible()
  await buttons.click()
  await expect.poll(() => isPlaying(0)).toBe(true)
})

test("shows an error if the file can't be loaded, and doesn't delete a local recording", async () => {
  const recording = `${mediaDirectory}/recording.wav`
  await writeFile(recording, makeSound(2))
  render(
    <AudioPlayerProvider>
      <AudioPlayerContainer url="/files/missing.mp4" />
      <AudioPlayerContainer localUrl={recording} />
    </AudioPlayerProvider>,
  )
  await expect.element(page.getByText("Error")).toBeVisible()
  // The failed clip still has a button, but pressing it must do nothing.
  await buttons.first().click()
  expect(isPlaying(0)).toBe(false)
  await expect.element(page.getByText("0:00/0:02")).toBeVisible()
  // Unmounting runs the cleanup that deletes decrypted copies, which must spare a file passed as
  // `localUrl`.
  render(null)
  expect(await fileExists(recording)).toBe(true)
})
