import { type Browser, chromium, type Page } from "playwright-core"
import { afterAll, beforeAll, inject, test } from "vitest"
import { findChromium } from "./findChromium.ts"

let browser: Browser
beforeAll(async () => {
  browser = await chromium.launch({ executablePath: findChromium() })
})
afterAll(() => browser.close())

const address = inject("address")

test.each([
  { locale: "en-US", width: 360, height: 640, next: "Next" },
  { locale: "ru-RU", width: 430, height: 932, next: "Далее" },
])("a new person signs in, gives a name and sees the home screen, $locale", async (way) => {
  const { locale, width, height, next } = way
  const context = await browser.newContext({
    locale,
    viewport: { width, height },
    hasTouch: true,
    isMobile: true,
  })
  const page = await context.newPage()
  const part = (testId: string) => page.getByTestId(testId)
  await page.goto(address)
  await part("sign_up_button").tap()

  await part("countries_ddl").selectOption({ label: "Germany" })
  await part("phone_container_input").fill(`0151 ${Math.random().toFixed(8).slice(2)}`)
  await part("go_button").tap()
  await part("code_input").fill(await readCode(page))
  await part("next_button").tap()

  await part("username_input").fill(" Ann  Lee ")
  await part("next_button").tap()
  for (let turns = 0; turns < 3; turns++) {
    await page.getByRole("button", { name: next, exact: true }).tap()
    await page.waitForTimeout(500)
  }
  await page.getByRole("button", { name: /^(OK|ОК)$/ }).tap()
  await part("home_screen").waitFor()

  await page.reload()
  await part("home_screen").waitFor()
  await context.close()
})

/** The code that the local service has sent to the number on the screen. */
const readCode = async (page: Page): Promise<string> => {
  const phone = await page.getByTestId("recipient").textContent()
  const body = JSON.stringify({ phone })
  const reply = await fetch(new URL("/control/code", address), { method: "POST", body })
  return ((await reply.json()) as { code: string }).code
}
