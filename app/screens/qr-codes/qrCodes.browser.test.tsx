/*
 * Tests both QR code screens in a browser with a simulated camera: a canvas whose stream stands in
 * for getUserMedia. hold puts a code on that canvas and putAway stops the drawing, while
 * openCamera tells whether a stream is still running. The first test sends the picture shared by
 * one screen through the scanner of the other, and the rest cover refused codes, dead links and a
 * blocked camera.
 */
import { afterEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Localization } from "@/foundation"
import { ownLinks } from "@/platform/links"
import { drawQrCode } from "@/platform/qrCodes"
import { renderScreen } from "@/testing/renderScreen"
import { QRCodeScanScreen, QRCodeViewScreen } from "."

await Localization.setLocale("en")
const link = "https://link.pelno.localhost/room/42"

// The canvas is shared by the tests, so a timer left running would draw an old code into the next
// one.
afterEach(() => {
  putAway()
  vi.restoreAllMocks()
})

/**
 * What the camera sees from now on: a picture on a table. It is drawn again and again, because a
 * canvas only sends a frame when it has changed, and the first one can get lost.
 */
const hold = async (address: string) => {
  const picture = new Image()
  picture.src = address
  // An image that isn't decoded yet would leave the table empty.
  await picture.decode()
  const context = table.getContext("2d")!
  const draw = () => {
    context.fillStyle = "#876"
    context.fillRect(0, 0, table.width, table.height)
    context.drawImage(picture, 400, 150, 420, 420)
  }
  // Ends the previous timer before its handle is overwritten; otherwise two pictures would be
  // drawn in turn.
  putAway()
  drawing = setInterval(draw, 100)
  draw()
}
/**
 * Undefined until the first hold. clearInterval ignores that, so putAway may be called at any
 * time.
 */
let drawing: ReturnType<typeof setInterval> | undefined
/** From now on, the camera sends no pictures. */
const putAway = () => clearInterval(drawing)
const table = Object.assign(document.createElement("canvas"), { width: 1280, height: 720 })

/**
 * Hands out a new stream for each request and keeps them all. isOn is false only when every stream
 * has ended, so it also notices one that the scanner forgot to stop.
 */
const openCamera = () => {
  const streams: MediaStream[] = []
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockImplementation(async () => {
    streams.push(table.captureStream(30))
    return streams.at(-1)!
  })
  return { isOn: () => streams.some((stream) => stream.active) }
}

const codeOf = (text: string) => drawQrCode(text, { side: 420, margin: 20, logo: "/icon-192.png" })

test("an invitation is shared as a picture, and the scanner leads to its place", async () => {
  const sheet = vi.fn(async (_: ShareData) => {})
  // Assigned by hand and not spied on, so restoreAllMocks wouldn't undo it; the test deletes both
  // properties itself.
  Object.assign(navigator, { share: sheet, canShare: () => true })
  const params = { userName: "Ann", roomName: "Allotment", title: "" }
  renderScreen(QRCodeViewScreen, { link, options: { message: "groupQRShareMessage", params } })
  await expect.element(page.getByText("Allotment")).toBeVisible()
  await page.getByTestId("second_step_button").click()
  await expect.poll(() => sheet).toHaveBeenCalledOnce()
  const { files, text } = sheet.mock.lastCall![0]
  expect(text).toContain("Ann has invited you to join the group Allotment")
  Reflect.deleteProperty(navigator, "share")
  Reflect.deleteProperty(navigator, "canShare")

  // The scanner reads the very file that was shared, logo and border included.
  await hold(URL.createObjectURL(files![0]!))
  const camera = openCamera()
  const open = vi.fn(() => true)
  const unfollow = ownLinks.follow(open)
  renderScreen(QRCodeScanScreen)
  // Exactly one call is expected, although the code stays in view and is redrawn. Only the end of
  // the address is compared.
  await expect.poll(() => open.mock.calls).toEqual([[expect.stringMatching(/:\/\/room\/42$/)]])
  await expect.poll(camera.isOn).toBe(false)
  unfollow()
})

// Three ways to miss the domain check: plain text, another host with the right path, and another
// scheme.
test.each(["Hello", "https://elsewhere.example/room/42", "mivora://room/42"])(
  "the code of %s is refused, and the scanner goes on",
  async (text) => {
    await hold(await codeOf(text))
    const camera = openCamera()
    renderScreen(QRCodeScanScreen)
    const alert = page.getByRole("alertdialog")
    await expect.element(alert).toHaveTextContent("Invalid QR Code")
    await expect.poll(camera.isOn).toBe(false)
    // Takes the code away before the scanner resumes, or it would be read again at once and bring
    // back the alert.
    putAway()
    await page.getByRole("button", { name: "OK" }).click()
    await expect.poll(camera.isOn).toBe(true)
  },
)

// The host is accepted here, so the scanner gets past the domain check and fails only when opening
// the link.
test("says that an invitation leads nowhere, and goes on", async () => {
  await hold(await codeOf("https://link.pelno.localhost/nobody"))
  const camera = openCamera()
  renderScreen(QRCodeScanScreen)
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Something went wrong")
  await expect.poll(camera.isOn).toBe(false)
  putAway()
  await page.getByRole("button", { name: "OK" }).click()
  await expect.poll(camera.isOn).toBe(true)
})

test("says why there is no camera, and that there is no link", async () => {
  // NotAllowedError is what browsers report when access is denied, so the screen explains the
  // permission instead of showing a general error.
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockRejectedValue(
    new DOMException("refused", "NotAllowedError"),
  )
  renderScreen(QRCodeScanScreen)
  await expect.element(page.getByText(/allow Pelno to access your camera/)).toBeVisible()
  // Rendered without a link, so the notice replaces the code and there is no button to share it.
  renderScreen(QRCodeViewScreen)
  await expect.element(page.getByText("Invalid QR Code")).toBeVisible()
  expect(page.getByTestId("second_step_button").query()).toBeNull()
})
