/*
 * Tests the viewer and the video player in a browser, with pictures and videos made for each test.
 * `keep` writes a file to the media directory, `show` renders the viewer with three such files,
 * and `open` also waits until a picture is at the point (195, 422). `slide` sends its pointer
 * events to the element at that same point, so a test has to call `open` before it.
 */
import { afterEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { common } from "@/foundation"
import { mediaDirectory, writeFile } from "@/platform/files"
import { CoverableScreen, coverScreen } from "@/testing/coverScreen"
import { putFinger } from "@/testing/fingers"
import { makePicture, makeVideo } from "@/testing/media"
import { render } from "@/testing/render"
import { MediaViewer, type MediaViewerProps, VideoPlayer } from "."

signInForAll()
// Takes back the spies on `setPointerCapture` and on the API, which would otherwise stay in place
// for the next test.
afterEach(() => vi.restoreAllMocks())

const keep = async (name: string, content: Blob) => {
  const path = `${mediaDirectory}/${name}`
  await writeFile(path, content)
  return { url: `https://files.example/${name}`, path, name }
}

const show = async (options: Partial<MediaViewerProps> = {}) => {
  const attachments = [
    await keep("a.jpg", await makePicture(400, 300)),
    await keep("b.jpg", await makePicture(300, 900, 90)),
    await keep("c.mp4", await makeVideo(10)),
  ]
  const onCloseViewer = vi.fn()
  // The options are spread last, so a test can replace the three files with its own.
  render(
    <MediaViewer visible attachments={attachments} onCloseViewer={onCloseViewer} {...options} />,
  )
  await expect.element(page.getByRole("button", { name: "Go back" })).toBeVisible()
  return onCloseViewer
}

const open = async (options?: Partial<MediaViewerProps>) => {
  const onCloseViewer = await show(options)
  // Until the picture has loaded, fingers would touch a loader that disappears during the gesture.
  await expect.poll(() => document.elementFromPoint(195, 422)?.tagName).toBe("IMG")
  return onCloseViewer
}

const picture = (name: string) => page.getByRole("img", { name })
const widthOf = (name: string) => picture(name).element().getBoundingClientRect().width

/** Moves fingers, each from one point to another. */
const slide = async (...paths: [fromX: number, fromY: number, toX: number, toY: number][]) => {
  // The whole gesture goes to the element found here, even when the fingers move off it.
  const target = document.elementFromPoint(195, 422)!
  const touch = (type: string, part: number) =>
    paths.forEach(([fromX, fromY, toX, toY], pointerId) => {
      // `part` runs from 0 to 1 along a straight line. From 300 to 100, a part of 0.2 gives 300 -
      // 200 * 0.2 = 260.
      const at = { clientX: fromX + (toX - fromX) * part, clientY: fromY + (toY - fromY) * part }
      target.dispatchEvent(
        new PointerEvent(type, { bubbles: true, pointerId: pointerId + 1, ...at }),
      )
    })
  // The browser doesn't know these simulated fingers, so capturing them would fail.
  vi.spyOn(Element.prototype, "setPointerCapture").mockReturnValue()
  touch("pointerdown", 0)
  for (const part of [0.2, 0.4, 0.6, 0.8, 1]) {
    // Waits for a frame before each move, so that the moves don't all arrive at once.
    await new Promise(requestAnimationFrame)
    touch("pointermove", part)
  }
  touch("pointerup", 1)
}

test("pages follow the finger, and the browser's back button closes the viewer", async () => {
  const onCloseViewer = await open({ pressedIndex: 1 })
  await expect.element(picture("b.jpg")).toBeInViewport()
  // Browsers allow sound only after a user gesture.
  await userEvent.click(document.body)
  // 200 to the left and only 10 down: this turns from the page with index 1 to the video at index
  // 2.
  await slide([300, 400, 100, 410])
  // The first video is the blurred background.
  const video = () => [...document.querySelectorAll("video")].at(-1)
  await expect.poll(() => video()?.paused).toBe(false)
  await slide([100, 400, 300, 410])
  await expect.element(picture("b.jpg")).toBeInViewport()
  await expect.poll(() => video()?.paused).toBe(true)
  await slide([100, 400, 300, 410])
  await expect.element(picture("a.jpg")).toBeInViewport()
  // There is no page before the first one, so the same drag leaves it in view.
  await slide([100, 400, 300, 410])
  await expect.element(picture("a.jpg")).toBeInViewport()
  history.back()
  // There is exactly one call, with the index of the page now in view and not the 1 that the
  // viewer was opened with.
  await expect.poll(() => onCloseViewer.mock.calls).toEqual([[0]])
})

test("a video pauses when another screen covers it", async () => {
  const { path } = await keep("intro.mp4", await makeVideo(10))
  render(
    <CoverableScreen>
      <VideoPlayer blurred={false} source={{ uri: path }} paused />
    </CoverableScreen>,
  )
  await page.getByRole("button", { name: "Play" }).click()
  // Without the blurred background, the first video in the document is the one that plays.
  const video = () => document.querySelector("video")
  await expect.poll(() => video()?.paused).toBe(false)
  coverScreen(true)
  await expect.poll(() => video()?.paused).toBe(true)
  coverScreen(false)
  // Losing the focus has set the player to paused, and getting it back doesn't undo that. The
  // button therefore offers to play.
  await expect.element(page.getByRole("button", { name: "Play" })).toBeVisible()
})

test("dragging the slider of a video doesn't turn the page", async () => {
  const onCloseViewer = await show({ pressedIndex: 2 })
  // The slider belongs to the controls, which a tap on the video shows.
  await page.getByRole("button", { name: "Video message" }).click()
  const track = page.getByRole("slider")
  await expect.element(track).toBeVisible()
  const finger = await putFinger(track.element())
  await finger.moveTo({ dx: 100 })
  // The finger also goes down here, the direction that closes the viewer from a picture that isn't
  // enlarged.
  await finger.moveTo({ dx: 150, dy: 60 })
  await finger.lift()
  await expect.poll(() => Number((track.element() as HTMLInputElement).value)).toBeGreaterThan(7)
  expect(onCloseViewer).not.toHaveBeenCalled()
  await expect.element(track).toBeInViewport()
})

test("two fingers or a double tap zoom a picture, and dragging it down closes the viewer", async () => {
  const onCloseViewer = await open()
  await expect.poll(() => widthOf("a.jpg")).toBe(390)
  // The fingers start 30 apart and end 200 apart, a factor of about 6.7. For a width of 390 that
  // would be 2600 without a limit; the check below asks only for more than 1500.
  await slide([180, 420, 95, 420], [210, 420, 295, 420])
  await expect.poll(() => widthOf("a.jpg")).toBeGreaterThan(1500)
  // While the picture is enlarged, dragging moves it.
  await slide([200, 300, 200, 500])
  expect(onCloseViewer).not.toHaveBeenCalled()
  // A slide that ends where it starts is a tap. Two of them bring the picture back to its first
  // width.
  for (const _ of ["tap", "tap"]) await slide([200, 400, 200, 400])
  await expect.poll(() => widthOf("a.jpg")).toBe(390)
  // At the normal size, 40 down is enough to close the viewer, while 300 down didn't close it
  // above.
  await slide([200, 300, 210, 340])
  expect(onCloseViewer).toHaveBeenCalledWith(0)
})

test.each(["broken.jpg", "broken.mp4"])("shows an error if %s can't be displayed", async (name) => {
  // The file exists but holds plain text, so the error comes from displaying it. `open` wouldn't
  // fit here, as it waits for a picture.
  await show({ attachments: [await keep(name, new Blob(["neither"]))] })
  await expect.element(page.getByRole("alert")).toHaveTextContent(common.errorOpenFile())
})

test("a tap hides the header, and the result of saving is shown", async () => {
  const saveToGallery = vi.spyOn(api, "saveToGallery").mockRejectedValueOnce(new Error("Full"))
  await open()
  const save = page.getByRole("button", { name: "Save" })
  await save.click()
  await expect.element(page.getByRole("alert")).toHaveTextContent(common.downloadError())
  // Set before the second press, so that this save succeeds after the first one was rejected.
  saveToGallery.mockResolvedValueOnce()
  await save.click()
  await expect.element(page.getByRole("status")).toHaveTextContent(common.saved())
  expect(saveToGallery.mock.lastCall?.[0].file.name).toBe("a.jpg")
  await picture("a.jpg").click()
  // The header stays mounted, but `visibility: hidden` takes its button out of the accessibility
  // tree, so a search by role finds nothing.
  await expect.poll(() => save.query()).toBeNull()
  await picture("a.jpg").click()
  await expect.element(save).toBeVisible()
})
