/*
 * Checks that a half-filled form in one room is still there after the user has followed a
 * notification to another room and started a second form. The notification is tapped inside the
 * service worker, and the second form is then dropped, so that going back leads to the first one.
 * For a while the page holds both forms, which is why some locators take the last match.
 */
import type { BrowserContext } from "playwright-core"
import { expect, test } from "vitest"
import { openRoom } from "./chat.ts"
import { createPerson, openAs, type Person, type Room, request, say } from "./people.ts"
import { pressAtRest, readNotifications } from "./phone.ts"

test("an offer to one customer waits while the user answers another one", async () => {
  const [ann, ben, xena] = await Promise.all([
    createPerson("Ann"),
    createPerson("Ben"),
    createPerson("Xena"),
  ])
  const meet = ({ id }: Person) => request<Room>(ann, "/rooms/direct", { contacts: [id] })
  await meet(xena)
  const room = await meet(ben)
  // Without the permission the browser would show no notification to tap.
  const { context, page } = await openAs(ann, { permissions: ["notifications"] })
  const details = page.getByRole("textbox", { name: "Details" })
  const offerAppointment = async () => {
    await page.getByRole("button", { name: "Attach" }).last().tap()
    await page.getByText("Appointment", { exact: true }).last().tap()
  }
  await openRoom(page, "Xena")
  await offerAppointment()
  await details.fill("Result of your test")

  await say(ben, room, "Do you have time?")
  await tapNotification(context)
  await page.getByTestId("room_title").getByText("Ben").waitFor()
  await offerAppointment()
  await details.last().fill("First lesson")
  // The form has text in it, so going back brings up a question that must be answered with yes.
  await page.goBack()
  await pressAtRest(page.getByRole("alertdialog").getByRole("button", { name: "Yes" }))
  // The button of the closed form disappears a moment later.
  const wayBack = page.getByRole("button", { name: "Go back" })
  await expect.poll(() => wayBack.count()).toBe(1)
  await wayBack.tap()
  // Only one field may be left, as reading the value of several matches is an error.
  await expect.poll(() => details.inputValue()).toBe("Result of your test")
})

/** Taps the only notification while the client is open. */
const tapNotification = async (context: BrowserContext) => {
  // The worker may be running already or still be starting, and an event that has passed would not
  // come again.
  const worker = context.serviceWorkers()[0] ?? (await context.waitForEvent("serviceworker"))
  // With exactly one notification, the first entry taken below is surely the right one.
  await expect.poll(() => readNotifications(worker)).toHaveLength(1)
  await worker.evaluate(async () => {
    const [notification] = await registration.getNotifications()
    // A system notification isn't part of any page, so the click is imitated by an event in the
    // worker.
    dispatchEvent(new NotificationEvent("notificationclick", { notification }))
  })
}

/** What the function above finds inside the service worker. */
declare const registration: ServiceWorkerRegistration
/**
 * TypeScript's types for pages lack this class of the worker, so only the part used above is
 * declared.
 */
declare const NotificationEvent: new (
  name: string,
  details: { notification?: Notification },
) => Event
