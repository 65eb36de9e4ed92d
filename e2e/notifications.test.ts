import type { BrowserContext } from "playwright-core"
import { afterAll, beforeAll, expect, inject, test } from "vitest"
import { startPushServer } from "../service/tests/startPushServer.ts"
import { rowsOf } from "./chat.ts"
import { createPerson, createRoom, openAs, request, say } from "./people.ts"
import { readNotifications } from "./phone.ts"

let pushServer: Awaited<ReturnType<typeof startPushServer>>
beforeAll(async () => {
  pushServer = await startPushServer()
})
afterAll(() => pushServer.stop())

test("a message arrives while the client is closed, and opens from its notification", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben Weber")])
  const room = await createRoom(ben, "Weekend", [ann])
  const { context, page } = await openAs(ann, { permissions: ["notifications"] })
  await page.getByTestId("groups_list").getByText("Weekend").waitFor()
  // The push server of the browser's maker can't be reached by a test.
  await request(ann, "/devices/subscribe", { token: pushServer.token })

  const browser = await openBrowserTools(context)
  await page.close()
  const question = "Who brings the tent?"
  // A room opens at its newest or its first unread message: the tapped one is neither.
  for (let index = 0; index < 60; index += 1) {
    await say(ben, room, index === 30 ? question : `Message ${index}\n\n\n`)
  }
  const findPush = () => pushServer.received.find((text) => text.includes(question))
  await expect.poll(findPush).toBeDefined()
  await browser.deliver(findPush()!)
  expect(await browser.notifications()).toEqual([["Weekend#General", `Ben Weber: ${question}`]])

  const client = await browser.tap()
  await client.getByTestId("room_title").getByText("Weekend").waitFor()
  const row = rowsOf(client).getByText(question)
  const isInSight = () =>
    row.evaluate((text) => {
      const { top, bottom } = text.getBoundingClientRect()
      return top > 0 && bottom < innerHeight
    })
  await expect.poll(isInSight).toBe(true)
  expect(await browser.notifications()).toEqual([])
})

/** Delivers push messages to the service worker of the client, and taps its notifications. */
const openBrowserTools = async (context: BrowserContext) => {
  const tools = await context.newCDPSession(await context.newPage())
  const registered = new Promise<string>((resolve) => {
    tools.on("ServiceWorker.workerRegistrationUpdated", ({ registrations: [registration] }) => {
      if (registration) resolve(registration.registrationId)
    })
  })
  await tools.send("ServiceWorker.enable")
  const registrationId = await registered
  const worker = () => context.serviceWorkers()[0]!
  const { origin } = new URL(inject("address"))

  const notifications = () => readNotifications(worker())
  return {
    notifications,
    deliver: async (data: string) => {
      await tools.send("ServiceWorker.deliverPushMessage", { origin, registrationId, data })
      await expect.poll(notifications).not.toEqual([])
    },
    /** Opens the page that the worker asks for, as a browser only does after a real tap. */
    tap: async () => {
      const address = await worker().evaluate(async () => {
        const [notification] = await registration.getNotifications()
        return new Promise<string>((resolve) => {
          clients.openWindow = async (opened) => resolve(opened)
          dispatchEvent(new NotificationEvent("notificationclick", { notification }))
        })
      })
      const page = await context.newPage()
      await page.goto(address)
      return page
    },
  }
}

/** What the functions above find where they run, inside the service worker. */
declare const registration: ServiceWorkerRegistration
declare const clients: { openWindow: (address: string) => Promise<void> }
declare const NotificationEvent: new (
  name: string,
  details: { notification?: Notification },
) => Event
