/*
 * Draws the router, `UpdateSubscribe` and the alerts together, and goes through what a user can do
 * about an available update. Spies on `Updater` decide which update is found and stand in for
 * installing or ignoring it. The tests share one session and one navigation, so each resets to the
 * home screen before it checks anything.
 */
import type { ReactNode } from "react"
import { afterEach, beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import {
  type AvailableUpdate,
  Localization,
  openUniversalLink,
  type UpdateInfo,
  Updater,
  URI_PREFIX,
} from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { signIn } from "@/testing/localService"
import { render } from "@/testing/render"
import { Input } from "@/ui"
import { NavigationProvider } from "../router"
import { UpdateSubscribe } from "./UpdateSubscribe"

const update: AvailableUpdate = {
  version: "9.1.0",
  description: "Faster",
  mandatory: false,
  source: "code",
  ignored: false,
}
const alert = page.getByRole("alertdialog")
const button = (name: string) => page.getByRole("button", { name, exact: true })
const current = async () => (await Navigation.getCurrentRoute())?.routeName

beforeAll(async () => {
  await Localization.setLocale("en")
  await Api.getInstance().initSession({ token: (await signIn()).token })
})
// Otherwise the update found in one test would still be there in the next.
afterEach(() => vi.restoreAllMocks())

const draw = (form?: ReactNode) =>
  render(
    <>
      <NavigationProvider />
      <UpdateSubscribe />
      {form}
      <AlertHost />
    </>,
  )

const describe = (updateAvailable?: AvailableUpdate) => ({
  ...Updater.defaultUpdateInfo,
  updateAvailable,
})

/** Opens the client while this update is available. */
const open = async (updateAvailable?: AvailableUpdate) => {
  // Set before drawing, so that the components can't get the real answer first.
  vi.spyOn(Updater, "getInfo").mockResolvedValue(describe(updateAvailable))
  draw()
  await Navigation.reset("General")
}

test("a mandatory update waits for a half-filled form, and then there is no way around it", async () => {
  // The executor of a promise runs at once, so `announce` is already `resolve` when it is called
  // below. The empty function only satisfies the compiler, which can't see that.
  let announce = (_: UpdateInfo) => {}
  const announced = new Promise<UpdateInfo>((resolve) => {
    announce = resolve
  })
  vi.spyOn(Updater, "getInfo").mockReturnValue(announced)
  draw(<Input accessibilityLabel="Name" />)
  await Navigation.reset("General")
  await page.getByLabelText("Name").fill("Ann")
  announce(describe({ ...update, mandatory: true }))
  // The absence of an alert can't be polled for, so the test leaves it time to appear.
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(alert.elements()).toHaveLength(0)
  // Drawn again without the half-filled field, which was all that held the alert back.
  draw()

  await button("Continue").click()
  await expect.element(page.getByText("Faster")).toBeVisible()
  expect(button("Go back").elements()).toHaveLength(0)
  // Tries a link, a new screen, a replaced screen and the browser's back button in turn; none may
  // lead away from the update. `history.back()` takes effect later, hence the pause before the
  // check.
  await openUniversalLink(`${URI_PREFIX}room/help-and-information`)
  await Navigation.push("SettingsLanguage")
  await Navigation.replace("General")
  history.back()
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(await current()).toBe("Update")
  // The session can end there.
  await Navigation.reset("Auth")
  expect(await current()).toBe("AuthGreeting")
})

test("an optional update can be ignored", async () => {
  const ignore = vi.spyOn(Updater, "setIgnoredVersion").mockResolvedValue()
  await open(update)
  await alert.getByRole("button", { name: "Ignore" }).click()
  expect(ignore.mock.calls).toEqual([["9.1.0"]])
  expect(await current()).toBe("General")
})

test.each<[string, Partial<AvailableUpdate> | undefined, Record<string, boolean>]>([
  ["nothing new", undefined, { Install: false }],
  ["new code", {}, { Install: true }],
  [
    "an application in a store",
    { source: "server", url: "https://a.example", alternativeUrl: "https://b.example" },
    { "Update via store": true, "Update via link": true },
  ],
])("the update screen offers %s", async (_, changes, expected) => {
  const install = vi.spyOn(Updater, "update").mockReturnValue(true)
  // Without `changes` no update is found at all, while an empty object stands for the plain one.
  // `ignored` is true to show that the update screen still offers a version that the user has
  // ignored.
  await open(changes && { ...update, ...changes, ignored: true })
  await Navigation.navigate("Update")
  await expect.element(button("Go back")).toBeVisible()
  for (const [name, isEnabled] of Object.entries(expected)) {
    if (isEnabled) await expect.element(button(name)).toBeEnabled()
    else await expect.element(button(name)).toBeDisabled()
    // Only the row with a store has a `url`, so only there are the buttons pressed, in the order
    // of `expected`.
    if (changes?.url) await button(name).click()
  }
  const { url, alternativeUrl } = changes ?? {}
  // Two presses make two calls with one address each, which `flat` joins into `[url,
  // alternativeUrl]`. The other rows press nothing and expect an empty list.
  expect(install.mock.calls.flat()).toEqual(url ? [url, alternativeUrl] : [])
  if (!changes) await expect.element(page.getByText("up-to-date")).toBeVisible()
})
