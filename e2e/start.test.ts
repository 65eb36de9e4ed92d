import { expect, test } from "vitest"
import { createPerson, signIn } from "./people.ts"
import { takePhone } from "./phone.ts"

const open = async (path = "/", locale = "en-US") => {
  const { context, page } = await takePhone({ locale })
  await page.goto(path)
  return { context, page }
}

test.each([
  ["de-AT", "Willkommen bei Pelno!"],
  ["en-US", "Welcome to Pelno!"],
])("opens in the device's language, %s, also without a network", async (locale, greeting) => {
  const { context, page } = await open("/", locale)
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
  await signIn(page, await createPerson("Ann"))
  await page.waitForURL((url) => url.pathname === place && !url.search)
  await page.reload()
  // The address stays while the client starts; back then leaves the client.
  await page.getByTestId("ARROW").waitFor()
  await page.goBack()
  await page.waitForURL("/")
  await page.getByTestId("home_screen").waitFor()

  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  await page.reload()
  await page.getByTestId("sign_up_button").waitFor()
  await context.setOffline(false)
  await page.getByTestId("home_screen").waitFor()

  const tab = await context.newPage()
  await tab.goto("/")
  const takeOver = tab.getByRole("button", { name: "Use here" })
  await takeOver.waitFor()
  await context.setOffline(true)
  await takeOver.click()
  await tab.getByTestId("sign_up_button").waitFor()
  await context.setOffline(false)
  await tab.getByTestId("home_screen").waitFor()
  await page.getByText("Open in another tab").waitFor()
  await context.close()
})

test("the page is kept out of frames, and the licences of its packages can be read", async () => {
  const { context, page } = await takePhone()
  const reply = await page.goto("/")
  expect(reply?.headers()["content-security-policy"]).toContain("frame-ancestors 'none'")
  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.goto("/licences.txt")
  const text = await page.textContent("body")
  // Parts of the page, its font, a worker and the service worker.
  for (const name of ["react-dom", "@fontsource/lato", "mediabunny", "workbox-routing"]) {
    expect(text).toContain(`\n${name} `)
  }
  await context.close()
})

test("people whom a campaign brings are greeted with its tutorial, wherever its link leads", async () => {
  const click = {
    "+clicked_branch_link": true,
    $canonical_identifier: "welcome",
    "~campaign": "Welcome",
  }
  const { context, page } = await open(`/?link_click=${encodeURIComponent(JSON.stringify(click))}`)
  await page.getByText("Next", { exact: true }).waitFor()
  await context.close()
})

test.each(["shell", "home"])(
  "where the file of the %s is gone after an update, the new version starts",
  async (file) => {
    const { context, page } = await takePhone({ serviceWorkers: "block" })
    const gone: string[] = []
    await page.route(`**/assets/${file}-*.js`, (route) => {
      if (gone.push(route.request().url()) > 1) return route.continue()
      return route.fulfill({ status: 404 })
    })
    await page.goto("/")
    await signIn(page, await createPerson("Ann"))
    await page.getByTestId("groups_list").waitFor()
    expect(gone).toHaveLength(2)
    await context.close()
  },
)
