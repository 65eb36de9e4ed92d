import { type Browser, chromium } from "playwright-core"
import { afterAll, beforeAll, expect, inject, test } from "vitest"
import { findChromium } from "./findChromium.ts"

let browser: Browser
beforeAll(async () => {
  browser = await chromium.launch({ executablePath: findChromium() })
})
afterAll(() => browser.close())

test.each([
  ["de-AT", "ein neues Zuhause für Gruppen und Inhalte!"],
  ["en-US", "the social network where conversations come first!"],
])("opens in the device's language, %s, also without a network", async (locale, slogan) => {
  const context = await browser.newContext({ locale, viewport: { width: 390, height: 844 } })
  const page = await context.newPage()
  await page.goto(inject("address"))
  await page.getByText(slogan).waitFor()

  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  await page.getByText(slogan).waitFor()
  expect(await page.title()).toBe("Mivora")
  await context.close()
})
