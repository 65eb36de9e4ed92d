import { mkdtempSync, rmSync } from "node:fs"
import { tmpdir } from "node:os"
import { dirname, join } from "node:path"
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Locator,
  type Page,
  type Worker,
} from "playwright-core"
import { afterAll, afterEach, beforeAll, expect, inject } from "vitest"
import { findChromium } from "./findChromium.ts"

/** A new phone without any stored data. It is closed after the test. */
export const takePhone = async (options: BrowserContextOptions = {}) => {
  const context = await browser.newContext({
    baseURL: inject("address"),
    locale: "en-US",
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    ...options,
  })
  taken.push(context)
  context.on("console", (message) => {
    const text = message.text()
    if (/Content Security Policy|^Failed to (?!load resource)/.test(text)) complaints.push(text)
  })
  context.on("page", (page) => page.on("worker", reportRefusals))
  return { context, page: await context.newPage() }
}

const taken: BrowserContext[] = []
afterEach(async () => {
  for (const context of taken.splice(0)) await context.close()
})

/**
 * Holds an element until a long press has begun. `click` with a delay isn't enough on a busy
 * machine: if the page notices the mouse late, the press is too short.
 */
export const pressLong = async (target: Locator): Promise<void> => {
  const page = target.page()
  await target.hover()
  await page.mouse.down()
  // The timers of a page end in order, so the shorter one of the long press ends before.
  await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 600)))
  await page.mouse.up()
}

/**
 * Presses a button that pays, publishes or deletes. Such buttons ignore presses until they have been
 * in the same place for half a second. Also use it for a button that appears where the page was
 * tapped before: the client ignores the second tap of a double tap.
 */
export const pressAtRest = async (button: Locator): Promise<void> => {
  const isStill = await button.evaluate(async (element) => {
    const findPlace = () => JSON.stringify(element.getBoundingClientRect())
    let place = findPlace()
    let restsSince = performance.now()
    while (performance.now() - restsSince < 700) {
      await new Promise(requestAnimationFrame)
      const next = findPlace()
      if (next !== place) restsSince = performance.now()
      place = next
    }
    return element.isConnected
  })
  // A sheet with the same button may just have closed, and the next one is opening.
  if (!isStill) return pressAtRest(button)
  await button.click()
}

/**
 * When a screen or dialog has closed, the client removes its entry from the browser's history. Wait
 * for this before the page is loaded again: Chromium confuses the entries if both happen at once.
 */
export const settleHistory = async (page: Page): Promise<void> => {
  const read = () => page.evaluate(() => JSON.stringify(history.state))
  let before: string
  do {
    before = await read()
    await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 300)))
  } while (before !== (await read()))
}

/** The titles and texts of the notifications that the phone shows. */
export const readNotifications = (worker: Worker): Promise<string[][]> =>
  worker.evaluate(() =>
    // The client shows them under the same lock: Chromium can lose a notification that is about to
    // be shown if the list is read at that moment.
    navigator.locks.request("notifications.shown", async () => {
      const shown = await registration.getNotifications()
      return shown.map(({ title, body }) => [title, body])
    }),
  )

/** What the function above finds inside the service worker. */
declare const registration: ServiceWorkerRegistration

/**
 * Holds back the answers to the page's POST requests to this address. The returned function lets
 * them pass, and resolves when the page has used the first one.
 */
export const holdBack = async (page: Page, address: RegExp): Promise<() => Promise<void>> => {
  let release = () => {}
  const released = new Promise<void>((resolve) => {
    release = resolve
  })
  await page.route(address, async (route) => {
    if (route.request().method() !== "POST") return route.fallback()
    const answer = await route.fetch()
    await released
    await route.fulfill({ response: answer })
  })
  return async () => {
    const answered = page.waitForResponse(
      (response) => response.request().method() === "POST" && address.test(response.url()),
    )
    release()
    await (await answered).finished()
    // The client may open or close a screen now.
    await page.waitForTimeout(500)
    await page.unroute(address)
  }
}

/** Fills in the payment sheet's form for a new card, and pays. */
export const payByCard = async (page: Page, number = "4242 4242 4242 4242"): Promise<void> => {
  const sheet = page.getByTestId("payment_sheet")
  await sheet.getByRole("textbox", { name: "Card number" }).fill(number)
  await sheet.getByRole("textbox", { name: "MM/YY" }).fill("12/40")
  await sheet.getByLabel("CVV").fill("123")
  await sheet.getByRole("textbox", { name: "Zip code" }).fill("10001")
  await pressAtRest(sheet.getByRole("button", { name: "Pay", exact: true }))
}

/**
 * Violations in workers aren't logged by themselves, so log them. The worker may have ended
 * already.
 */
const reportRefusals = (worker: Worker) =>
  worker
    .evaluate(() =>
      addEventListener("securitypolicyviolation", ({ effectiveDirective, blockedURI }) =>
        console.error(`Content Security Policy: ${effectiveDirective} ${blockedURI}`),
      ),
    )
    .catch(() => {})

/**
 * Violations of the content security policy, including those of workers, and errors that the client
 * has reported (`report` in `app/platform/analytics/`). There must be none.
 */
const complaints: string[] = []
afterEach(() => expect(complaints.splice(0)).toEqual([]))

/** What the camera sees: a film in the format Y4M. Write it before a page opens the camera. */
export const cameraFilm = join(mkdtempSync(join(tmpdir(), "camera-")), "film.y4m")
afterAll(() => rmSync(dirname(cameraFilm), { recursive: true }))

let browser: Browser
beforeAll(async () => {
  browser = await chromium.launch({
    executablePath: findChromium(),
    // Provides a microphone that records beeps and a camera that plays a film, and grants access to
    // both without asking.
    args: [
      "--use-fake-device-for-media-stream",
      "--use-fake-ui-for-media-stream",
      `--use-file-for-fake-video-capture=${cameraFilm}`,
    ],
  })
})
afterAll(() => browser.close())
