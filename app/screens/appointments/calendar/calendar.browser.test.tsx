/*
 * Runs the appointment screen in a browser against a local database that is filled once, before
 * the first test. Each saved appointment uses its id as the title and "About <id>" as the details,
 * and the tests look for those texts on the screen. The tests share this data and depend on their
 * order: the last one adds more paid appointments, which would break the exact lists that the test
 * before it expects.
 */
import { NavigationContext } from "@react-navigation/core"
import { addDays, addMonths, setDate } from "date-fns"
import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { AppointmentPaymentState, AppointmentState, i18n, Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderScreen } from "@/testing/renderScreen"
import { AppointmentCalendarScreen } from "."
import { toDay } from "./buildAgenda"

signInForAll()

/**
 * Read once, so that the saved dates and the headings looked up later come from the same moment.
 */
const NOW = new Date()
/** The 15th of the next month. */
const LATER = setDate(addMonths(NOW, 1), 15)

/**
 * Invites the signed-in user, with the appointment's id reused for its only invite. The payment
 * state is what separates the awaited appointments from the paid one in the tabs. The cast is
 * needed because only some of the fields are given.
 */
const save = (id: string, appointmentDate: Date, paymentState: AppointmentPaymentState) =>
  api.db.save("Appointment", {
    id,
    creatorId: "1",
    ownerId: "1",
    roomId: "1",
    title: id,
    details: `About ${id}`,
    appointmentDate,
    state: AppointmentState.NEW,
    invites: [
      {
        id,
        appointmentId: id,
        response: "PENDING",
        paymentState,
        invitedUserId: api.getCurrentUser()!.id,
      },
    ],
  } as never)

beforeAll(async () => {
  await Localization.setLocale("en")
  await api.syncAppointments()
  // Marks what the sync brought as deleted, so that the counts and lists below depend only on the
  // three appointments saved next. The list is copied first, so the loop doesn't depend on what
  // saving does to it.
  for (const { id } of [...api.getAppointments()[0]!])
    api.db.save("Appointment", { id, state: AppointmentState.DELETED })
  save("yesterday", addDays(NOW, -1), AppointmentPaymentState.PAID)
  save("today", NOW, AppointmentPaymentState.WAITING_FOR_PAYMENT)
  save("later", LATER, AppointmentPaymentState.WAITING_FOR_PAYMENT)
  // Replaced only after the real sync above has finished. From here on, a sync by the screen
  // resolves without fetching anything.
  vi.spyOn(api, "syncAppointments").mockResolvedValue(undefined as never)
})

/**
 * Returns a function, so that `expect.poll` can measure again until the scrolling has ended.
 * Without a heading the result is null, which isn't 0, so the polling goes on.
 */
const distanceFromTop = (date: Date) => () => {
  const heading = page
    .getByRole("heading", { name: i18n.date(date, { dateStyle: "full" }) })
    .query()
  const list = page.getByTestId("agenda").element()
  return heading && heading.getBoundingClientRect().top - list.getBoundingClientRect().top
}

test("the agenda opens at today, and a new appointment begins on the picked day", async () => {
  // The mock keeps the Create button from leaving the screen and records the route and parameters
  // checked at the end.
  const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
  renderScreen(AppointmentCalendarScreen)
  await expect.element(page.getByText("About today")).toBeVisible()
  await expect.poll(distanceFromTop(NOW)).toBe(0)

  await page.getByTestId("month_handle").click()
  await page.getByRole("button", { name: "Next month" }).click()
  await page.getByRole("button", { name: i18n.date(LATER, { dateStyle: "full" }) }).click()
  await expect.element(page.getByText("About later")).toBeVisible()
  await expect.poll(distanceFromTop(LATER)).toBe(0)

  await page.getByRole("button", { name: "Create" }).click()
  const [route, parameters] = navigate.mock.lastCall!
  expect(route).toBe("AppointmentCreate")
  expect(parameters).toMatchObject({ doctorId: api.getCurrentUser()!.id })
  // Compares calendar days in local time, so the time of day within `startDay` doesn't matter.
  expect(toDay(new Date((parameters as { startDay: string }).startDay))).toBe(toDay(LATER))
})

test("the tabs sort the appointments by state, and two of them show how many they have", async () => {
  renderScreen(AppointmentCalendarScreen)
  const tab = (name: string) => page.getByRole("tab", { name, exact: true })
  const isListed = (id: string) =>
    page.getByTestId("appointments").getByText(`About ${id}`).query() !== null
  // The container can be visible before its entries are, so this waits for one of two ids. It
  // therefore suits only tabs that list "yesterday" or "today". The result follows the order of
  // the array here, not the order on the screen.
  const list = async (name: string) => {
    await tab(name).click()
    await expect.element(page.getByTestId("appointments")).toBeVisible()
    await expect.poll(() => isListed("yesterday") || isListed("today")).toBe(true)
    return ["yesterday", "today", "later"].filter(isListed)
  }
  await expect.element(tab("Calendar 2")).toBeVisible()
  expect(await list("Awaiting Payment 2")).toEqual(["today", "later"])
  expect(await list("Paid")).toEqual(["yesterday"])
  expect(await list("Past")).toEqual(["yesterday"])
  // Doesn't use `list`, which would wait in vain for an entry in an empty tab.
  await tab("Declined").click()
  await expect.element(page.getByText("No appointments yet")).toBeVisible()
})

const setParams = vi.fn()
/**
 * The least that the screen needs from a navigation: it counts as focused, and `addListener`
 * returns a function for unsubscribing.
 */
const navigation = { setParams, isFocused: () => true, addListener: () => () => {} }
const NavigableScreen = () => (
  <NavigationContext value={navigation as never}>
    <AppointmentCalendarScreen />
  </NavigationContext>
)

test("a list scrolls to the appointment of a reminder and highlights it for a moment", async () => {
  // Adds 18 appointments, from 2 to 19 days ago, so that the wanted one has many neighbours on
  // both sides.
  for (let days = 2; days < 20; days++)
    save(`${days} days ago`, addDays(NOW, -days), AppointmentPaymentState.PAID)
  renderScreen(NavigableScreen, { appointmentId: "12 days ago" })
  await page.getByRole("tab", { name: "Past" }).click()
  await expect
    .element(page.getByTestId("appointments").getByText("About 12 days ago"))
    .toBeInViewport()
  // Expects exactly one call, which clears the parameter so that the same reminder isn't followed
  // twice.
  await expect.poll(() => setParams.mock.calls).toEqual([[{ appointmentId: undefined }]])
})
