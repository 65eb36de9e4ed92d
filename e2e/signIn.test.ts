/*
 * Takes a new user from the welcome page through the phone number, the code and the name to the
 * home screen, once in English and once in Russian. Each number is random, and the code is asked
 * for by the number that the screen shows.
 */
import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { control } from "./people.ts"
import { takePhone } from "./phone.ts"

test.each([
  { locale: "en-US", width: 360, height: 640, germany: "Germany", next: "Next" },
  { locale: "ru-RU", width: 430, height: 932, germany: "Германия", next: "Далее" },
])("a new user signs in, enters a name and sees the home screen, $locale", async (device) => {
  const { locale, width, height, germany, next } = device
  const { page } = await takePhone({ locale, viewport: { width, height } })
  const part = (testId: string) => page.getByTestId(testId)
  const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true })
  await page.goto("/")
  await part("sign_up_button").tap()

  await part("countries_ddl").selectOption({ label: germany })
  // Cutting off the leading digit and the point leaves eight digits: 0.5 gives 0151 50000000.
  await part("phone_container_input").fill(`0151 ${Math.random().toFixed(8).slice(2)}`)
  await part("go_button").tap()
  await part("code_input").fill(await readCode(page))
  await part("next_button").tap()

  await part("username_input").fill(" Ann  Lee ")
  await part("next_button").tap()
  // The last page of the introduction has another button, which can replace this one at any moment.
  const goOn = button(new RegExp(`^(${next}|OK|ОК)$`))
  // The number of pages isn't fixed, so each attempt taps whichever button is there and then looks
  // for the home screen. A failed tap is ignored, because the button may vanish while it is being
  // tapped.
  const isAtHome = async () => {
    await goOn.tap({ timeout: 1000 }).catch(() => {})
    return part("home_screen").isVisible()
  }
  await expect.poll(isAtHome).toBe(true)

  await page.reload()
  await part("home_screen").waitFor()
})

/** The code that the local service has created for the phone number on the screen. */
const readCode = async (page: Page): Promise<string> => {
  const phone = await page.getByTestId("recipient").textContent()
  return (await control<{ code: string }>("code", { phone })).code
}
