/*
 * Runs an open client through an update: it loads the old build, a newer one is built and
 * published, and the page is made to look as if the user came back to it. The draft typed before
 * the update has to be in the field after the installation, and the settings have to show the new
 * version.
 */
import type { Page } from "playwright-core"
import { afterAll, expect, test } from "vitest"
import { buildClient } from "./buildClient.ts"
import { control, createPerson, createRoom, openAs } from "./people.ts"
import { pressAtRest } from "./phone.ts"

afterAll(() => control("publish", {}))

/** The client looks for a new version when the user returns to it. */
const leaveAndReturn = async (page: Page) => {
  for (const state of ["hidden", "visible"]) {
    await page.evaluate((value) => {
      // An own property hides the getter that `document` inherits. It must be configurable, or the
      // second pass, which sets "visible", would throw.
      Object.defineProperty(document, "visibilityState", { value, configurable: true })
      document.dispatchEvent(new Event("visibilitychange"))
    }, state)
  }
}

test("an open client offers a new version, still finds its old files, and keeps the draft", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  await createRoom(ben, "Weekend", [ann])
  const { page } = await openAs(ann)
  const button = (name: string) => page.getByRole("button", { name, exact: true })
  const question = page.getByRole("alertdialog")
  const field = page.getByTestId("chat_message_input")
  await page.getByText("Weekend", { exact: true }).click()
  await field.fill("Who brings")
  // Resolves once a service worker is active, so the old version is fully set up before the next
  // build.
  await page.evaluate(() => navigator.serviceWorker.ready)

  // Built before it is published, so that the files exist when the client hears of them.
  await buildClient("1.1.0")
  await control("publish", { version: "1.1.0", description: "Faster", mandatory: true })
  await leaveAndReturn(page)
  await field.blur()

  await question.getByText("You must install").waitFor()
  await pressAtRest(button("Continue"))
  await page.getByText("Faster").waitFor()
  await button("Install").click()

  await page.getByText("Weekend", { exact: true }).click()
  await expect.poll(() => field.inputValue()).toBe("Who brings")
  await page.goBack()
  await page.getByRole("tab", { name: "Settings" }).click()
  await page.getByText("Pelno version: 1.1.0").waitFor()
})
