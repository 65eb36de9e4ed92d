import type { BrowserContext } from "playwright-core"
import { expect, test } from "vitest"
import { openRoom } from "./chat.ts"
import { createPerson, type Person, request, signIn } from "./people.ts"
import { pressAtRest, takePhone } from "./phone.ts"

test("an offer to one customer waits while the user answers another one", async () => {
  const [ann, ben, xena] = await Promise.all(["Ann", "Ben", "Xena"].map(createPerson))
  const meet = ({ id }: Person) =>
    request<{ id: number; topics: { id: number }[] }>(ann!, "/rooms/direct", {
      contacts: [String(id)],
    })
  await meet(xena!)
  const room = await meet(ben!)
  const { context, page } = await takePhone({ permissions: ["notifications"] })
  const details = page.getByRole("textbox", { name: "Details" })
  const offerAppointment = async () => {
    await page.getByRole("button", { name: "Attach" }).last().tap()
    await page.getByText("Appointment", { exact: true }).last().tap()
  }
  await page.goto("/")
  await signIn(page, ann!)
  await openRoom(page, "Xena")
  await offerAppointment()
  await details.fill("Result of your test")

  await request(ben!, `/rooms/${room.id}/messages`, {
    type: "TEXT",
    paymentRule: "FREE",
    topicId: room.topics[0]!.id,
    content: { message: "Do you have time?" },
  })
  await tapNotification(context)
  await page.getByTestId("room_title").getByText("Ben").waitFor()
  await offerAppointment()
  await details.last().fill("First lesson")
  await page.goBack()
  await pressAtRest(page.getByRole("alertdialog").getByRole("button", { name: "Yes" }))
  await page.getByRole("button", { name: "Attach" }).waitFor()
  await page.getByRole("button", { name: "Go back" }).tap()
  await expect.poll(() => details.inputValue()).toBe("Result of your test")
  await context.close()
})

/** Taps the only notification while the client is open. */
const tapNotification = async (context: BrowserContext) => {
  const worker = context.serviceWorkers()[0]!
  const count = () => worker.evaluate(async () => (await registration.getNotifications()).length)
  await expect.poll(count).toBe(1)
  await worker.evaluate(async () => {
    const [notification] = await registration.getNotifications()
    dispatchEvent(new NotificationEvent("notificationclick", { notification }))
  })
}

/** What the function above finds inside the service worker. */
declare const registration: ServiceWorkerRegistration
declare const NotificationEvent: new (
  name: string,
  details: { notification?: Notification },
) => Event
