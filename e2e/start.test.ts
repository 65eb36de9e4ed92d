/*
 * Checks how the client starts under difficult conditions: without a network, at a deep link, in a
 * second tab, after losing its lock, or with files that fail to load. Each test takes a fresh
 * phone or a new user, and most of the trouble is made through the browser context, by switching
 * it offline or by answering requests itself. The tests then wait for the screen that the user
 * should reach, and some count how often the client has asked.
 */
import type { Route } from "playwright-core"
import { expect, test } from "vitest"
import { createPerson, openAs, signIn } from "./people.ts"
import { pressAtRest, settleHistory, takePhone } from "./phone.ts"

const open = async (path: string, locale = "en-US") => {
  const { context, page } = await takePhone({ locale })
  await page.goto(path)
  return { context, page }
}

test.each([
  ["de-AT", "Willkommen bei Pelno!"],
  ["en-US", "Welcome to Pelno!"],
])("opens in the device's language, %s, even without a network", async (locale, greeting) => {
  const { context, page } = await open("/", locale)
  await page.getByText(greeting).waitFor()

  // Until the worker is active, a reload without a network would fail in the browser itself.
  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  await page.getByText(greeting).waitFor()
})

test("a signed-in user opens the client again: at an address, without a network, in a second tab", async () => {
  const place = "/room/help-and-information"
  const { context, page: first } = await open(`${place}?linkOpen=elsewhere`)
  // The greeting replaces the address. The link must survive, even if the user closes the tab.
  await first.waitForURL("/")
  await first.close()
  // The new tab opens the plain start address, so the place can only come from something that the
  // first tab has stored.
  const page = await context.newPage()
  await page.goto("/")
  await signIn(page, await createPerson("Ann"))
  // The query has to be gone too, not just the path restored.
  await page.waitForURL((url) => url.pathname === place && !url.search)
  await settleHistory(page)
  await page.reload()
  // Wait for the screen: while the client starts, it already shows the address, but going back
  // would leave the client.
  await page.getByTestId("ARROW").waitFor()
  await page.goBack()
  await page.getByTestId("home_screen").waitFor()
  // The address follows the screen.
  await page.waitForURL("/")

  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  // Without a network even a signed-in user sees this button at the start. Once online, the home
  // screen follows with no second sign-in.
  await page.getByTestId("sign_up_button").waitFor()
  await context.setOffline(false)
  await page.getByTestId("home_screen").waitFor()

  const tab = await context.newPage()
  await tab.goto("/")
  const takeOver = tab.getByRole("button", { name: "Use here" })
  await takeOver.waitFor()
  await context.setOffline(true)
  await pressAtRest(takeOver)
  await tab.getByTestId("sign_up_button").waitFor()
  await context.setOffline(false)
  await tab.getByTestId("home_screen").waitFor()
  // The first tab has to give up the account, since the second one has taken it over.
  await page.getByText("Open in another tab").waitFor()
})

test("a user returns to the page after Safari has released its lock of the account", async () => {
  const { page } = await openAs(await createPerson("Ann"))
  await page.getByRole("button", { name: "Create" }).first().click()
  await pressAtRest(page.getByRole("button", { name: "Continue" }))
  const name = page.getByTestId("room_name_input")
  await name.fill("Chess club")
  await page.evaluate(async () => {
    // Tells the page that it has come back from the browser's back and forward cache.
    dispatchEvent(new PageTransitionEvent("pageshow", { persisted: true }))
    const { held = [] } = await navigator.locks.query()
    // The full name of the lock isn't known here, only how it begins.
    const { name = "" } = held.find(({ name }) => name?.startsWith("database")) ?? {}
    // Stealing takes the lock from the page at once. The callback returns immediately, so the lock
    // is free again and the client can ask for it anew.
    navigator.locks.request(name, { steal: true }, () => {})
  })
  // The account opens again, without asking, and the user can continue.
  for (const next of ["Continue", "Create"])
    await pressAtRest(page.getByRole("button", { name: next, exact: true }).last())
  await page.getByTestId("room_title").getByText("Chess club").waitFor()
  // Checked last, when the room is already open, because a count doesn't wait for anything.
  expect(await page.getByText("Open in another tab").count()).toBe(0)
})

test("other sites can't embed the page, and the licences of its packages can be read", async () => {
  const { page } = await takePhone()
  const reply = await page.goto("/")
  expect(reply?.headers()["content-security-policy"]).toContain("frame-ancestors 'none'")
  // With an active worker the next address passes through it, and it must let the text file
  // through instead of answering with the client's page.
  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.goto("/licences.txt")
  const text = await page.textContent("body")
  // Parts of the page, its font, a worker and the service worker.
  for (const name of ["react-dom", "@fontsource/lato", "mediabunny", "workbox-routing"]) {
    // The name has to begin a line and end at a space, so a mention within a licence or a longer
    // package name doesn't count.
    expect(text).toContain(`\n${name} `)
  }
})

test("a user who follows a campaign's link sees the campaign's tutorial first", async () => {
  const click = {
    "+clicked_branch_link": true,
    $canonical_identifier: "welcome",
    "~campaign": "Welcome",
  }
  const { page } = await open(`/?link_click=${encodeURIComponent(JSON.stringify(click))}`)
  await page.getByText("Next", { exact: true }).waitFor()
})

test.each(["shell", "home"])(
  "if the file of the %s is missing after an update, the client restarts with the new version",
  async (file) => {
    // Requests answered by a service worker would not reach the route below, so workers are
    // blocked.
    const { page } = await takePhone({ serviceWorkers: "block" })
    const missing: string[] = []
    await page.route(`**/assets/${file}-*.js`, (route) => {
      // The push returns the new length: 1 for the first request, which gets a 404, and 2 for the
      // next, which goes through.
      if (missing.push(route.request().url()) > 1) return route.continue()
      return route.fulfill({ status: 404 })
    })
    await page.goto("/")
    await signIn(page, await createPerson("Ann"))
    await page.getByTestId("groups_list").waitFor()
    // One failure and one successful retry. A client that kept restarting would ask more often.
    expect(missing).toHaveLength(2)
  },
)

test.each([
  ["de", "Willkommen bei Pelno!"],
  // We have no Spanish texts.
  ["es", "Welcome to Pelno!"],
])(
  "if the texts for a device in %s get lost at the first start, the client tries again",
  async (locale, greeting) => {
    const { page } = await takePhone({ locale })
    let count = 0
    await page.route("**/languages/*.js", (route) => {
      count += 1
      // The first two requests are cut off, so the greeting appears only if the client asks at
      // least a third time.
      return count > 2 ? route.continue() : route.abort()
    })
    await page.goto("/")
    await page.getByText(greeting).waitFor()
  },
)

test("users can go back while a screen is loaded, and if that fails without a network, it opens later", async () => {
  const { context, page } = await openAs(await createPerson("Ann"), { serviceWorkers: "block" })
  await page.getByRole("tab", { name: "Settings" }).tap()
  const language = page.getByRole("button", { name: "Language" })
  await language.waitFor()
  const unanswered: Route[] = []
  // The requests are kept without an answer, so the screen goes on loading while the user goes
  // back.
  await context.route("**/*", (route) => void unanswered.push(route))
  await language.tap()
  await pressAtRest(page.getByTestId("ARROW"))
  await language.waitFor()
  // Now the held requests fail, after the user has left the screen that needed them.
  for (const route of unanswered) await route.abort()
  // The browser believes that it is online, as in a Wi-Fi network without a connection.
  await context.route("**/*", (route) => route.abort())
  await language.tap()
  await pressAtRest(page.getByRole("button", { name: "OK", exact: true }))
  // Removes both handlers for this pattern, the one that collects and the one that aborts, so the
  // next attempt reaches the network.
  await context.unroute("**/*")
  await language.tap()
  await page.getByText("Deutsch").waitFor()
})
