/*
 * Changes the language in the settings and follows the German texts through the open screens, the
 * logout, a reload and a new sign-in. Later buttons are found by their German names, so each step
 * also checks the change.
 */
import { test } from "vitest"
import { createPerson, openAs, signIn } from "./people.ts"
import { pressAtRest, settleHistory } from "./phone.ts"

test("a new language changes every open screen, and stays after logging out", async () => {
  const ann = await createPerson("Ann")
  const { page } = await openAs(ann)
  const button = (name: string) => page.getByRole("button", { name, exact: true })

  await page.getByRole("tab", { name: "Settings" }).tap()
  await button("Interface language").tap()
  await pressAtRest(page.getByRole("radio", { name: "Deutsch" }))
  await page.getByTestId("save_button").tap()
  await button("Datenschutz und Sicherheit").tap()
  await page.getByRole("switch", { name: "Telefonnummer für alle anzeigen" }).waitFor()
  await page.goBack()
  await button("Ausloggen").tap()
  await page.getByTestId("sign_up_button").waitFor()
  await settleHistory(page)
  // Nobody is signed in at this point, so the German text after the reload must come from the
  // device.
  await page.reload()
  await page.getByRole("button", { name: "Telefonnummer" }).waitFor()
  await signIn(page, ann)
  await page.getByRole("tab", { name: "Einstellungen" }).waitFor()
})
