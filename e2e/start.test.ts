import { type Browser, chromium, type Page } from "playwright-core"
import { afterAll, beforeAll, inject, test } from "vitest"
import { findChromium } from "./findChromium.ts"

const address = inject("address")
const phone = `+49151${Math.random().toFixed(8).slice(2)}`

let browser: Browser
beforeAll(async () => {
  browser = await chromium.launch({ executablePath: findChromium() })
})
afterAll(() => browser.close())

const open = async (path = "", locale = "en-US") => {
  const context = await browser.newContext({ locale, viewport: { width: 390, height: 844 } })
  const page = await context.newPage()
  await page.goto(new URL(path, address).href)
  return { context, page }
}

test.each([
  ["de-AT", "Willkommen bei Pelno!"],
  ["en-US", "Welcome to Pelno!"],
])("opens in the device's language, %s, also without a network", async (locale, greeting) => {
  const { context, page } = await open("", locale)
  await page.getByText(greeting).waitFor()

  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  await page.getByText(greeting).waitFor()
  await context.close()
})

test("somebody comes back: to an address, without a network, in a second tab", async () => {
  const place = "/room/help-and-information"
  const { context, page } = await open(`${place}?linkOpen=elsewhere`)
  await signIn(page)
  await page.waitForURL((url) => url.pathname === place && !url.search)
  await page.reload()
  await page.waitForURL((url) => url.pathname === place)
  await page.goBack()
  await page.waitForURL(address)
  await page.getByTestId("home_screen").waitFor()

  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  await page.getByTestId("sign_up_button").waitFor()
  await context.setOffline(false)
  await page.getByTestId("home_screen").waitFor()

  const tab = await context.newPage()
  await tab.goto(address)
  await tab.getByRole("button", { name: "Use here" }).click()
  await tab.getByTestId("home_screen").waitFor()
  await page.getByText("Open in another tab").waitFor()
  await context.close()
})

const control = async (name: string, body: object) => {
  const url = new URL(`/control/${name}`, address)
  const reply = await fetch(url, { method: "POST", body: JSON.stringify(body) })
  return reply.json() as Promise<{ code: string }>
}

/** Somebody who has a name already. */
const signIn = async (page: Page) => {
  await control("sign-in", { phone, name: "Ann" })
  const part = (testId: string) => page.getByTestId(testId)
  await part("sign_up_button").click()
  await part("countries_ddl").selectOption({ label: "Germany" })
  await part("phone_container_input").fill(phone.slice(3))
  await part("go_button").click()
  await part("code_input").waitFor()
  await part("code_input").fill((await control("code", { phone })).code)
  await part("next_button").click()
}
