import { type Browser, type BrowserContextOptions, chromium } from "playwright-core"
import { afterAll, beforeAll, inject } from "vitest"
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
  return { context, page: await context.newPage() }
}

let browser: Browser
beforeAll(async () => {
  browser = await chromium.launch({
    executablePath: findChromium(),
    // A microphone that hears beeps, and nobody who has to be asked for it.
    args: ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"],
  })
})
afterAll(() => browser.close())
