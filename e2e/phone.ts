import { type Browser, type BrowserContextOptions, chromium, type Worker } from "playwright-core"
import { afterAll, afterEach, beforeAll, expect, inject } from "vitest"
import { findChromium } from "./findChromium.ts"

/** A phone that nobody has used yet, for the tests of the file that imports this. */
export const takePhone = async (options: BrowserContextOptions = {}) => {
  const context = await browser.newContext({
    baseURL: inject("address"),
    locale: "en-US",
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    ...options,
  })
  context.on("console", (message) => {
    if (/Content Security Policy/.test(message.text())) refused.push(message.text())
  })
  context.on("page", (page) => page.on("worker", tellOfRefusals))
  return { context, page: await context.newPage() }
}

/** What a worker is refused shows nowhere by itself. A short-lived one may be gone already. */
const tellOfRefusals = (worker: Worker) =>
  worker
    .evaluate(() =>
      addEventListener("securitypolicyviolation", ({ effectiveDirective, blockedURI }) =>
        console.error(`Content Security Policy: ${effectiveDirective} ${blockedURI}`),
      ),
    )
    .catch(() => {})

/** What the content security policy has kept the client from doing, its workers included. */
const refused: string[] = []
afterEach(() => expect(refused.splice(0)).toEqual([]))

let browser: Browser
beforeAll(async () => {
  browser = await chromium.launch({
    executablePath: findChromium(),
    // A microphone that hears beeps, and nobody who has to be asked for it.
    args: ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"],
  })
})
afterAll(() => browser.close())
