/*
 * Follows a weekly series of appointments between a seller in New York and a customer in Berlin
 * while the clocks change. Ann offers the series, and Ben pays for the first appointment, declines
 * the second and is offline while Ann deletes the rest. `chooseEvenings` picks the instants,
 * `pickDay` finds them in the calendar, and `describe` and `readDates` bring expected and shown
 * dates into the same form. In the end both devices must list the same instants, each in its own
 * time zone.
 */
import type { Locator, Page } from "playwright-core"
import { expect, test } from "vitest"
import { createPerson, openAs } from "./people.ts"
import { payByCard, pressAtRest, settleHistory } from "./phone.ts"

const [HERE, THERE] = ["America/New_York", "Europe/Berlin"] as const
const HOUR = 3_600_000
const DAY = 24 * HOUR

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true })

/** 8 PM in New York is after midnight in Berlin. The day is given by its start in UTC. */
const eveningOf = (day: number): Date => {
  // 8 PM is midnight UTC in summer and 1 AM UTC in winter, both on the next UTC day, hence 24 or
  // 25 hours. In winter the first candidate reads "7 PM", so the second one is taken.
  const [summer, winter] = [new Date(day + 24 * HOUR), new Date(day + 25 * HOUR)]
  return format(summer, HERE, { hour: "numeric" }) === "8 PM" ? summer : winter
}

/**
 * Newer engines put a narrow no-break space before "AM" and "PM". Without the replacement, the
 * comparison with "8 PM" would fail there.
 */
const format = (date: Date, timeZone: string, parts: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat("en-US", { ...parts, timeZone }).format(date).replace(/\s/g, " ")

/** Three evenings, one week apart. The clocks in New York change after the first one. */
const chooseEvenings = () => {
  // Rounds up to the next start of a day in UTC and adds two days, so that even the first evening
  // is still to come.
  let day = Math.ceil(Date.now() / DAY) * DAY + 2 * DAY
  // The remainder is the time of day in UTC: 0 in summer, one hour in winter. Equal remainders
  // mean that no change lies between the two evenings. If the clocks go back on a Sunday, the loop
  // stops at the latest with the Sunday before: 0 there, one hour a week later.
  while (eveningOf(day).getTime() % DAY === eveningOf(day + 7 * DAY).getTime() % DAY) day += DAY
  return [eveningOf(day), eveningOf(day + 7 * DAY), eveningOf(day + 14 * DAY)] as const
}

/** Returns the date and time as the cards show them. */
const describe = (date: Date, timeZone: string): string => {
  const day = format(date, timeZone, { month: "2-digit", day: "2-digit", year: "numeric" })
  // Date and time are formatted separately, because a single format would put a comma between
  // them.
  return `${day} ${format(date, timeZone, { hour: "2-digit", minute: "2-digit" })}`
}

const openCalendar = async (page: Page) => {
  await page.goto("/")
  await page.getByTestId("home_screen").getByRole("button").first().tap()
  await button(page, "My calendar").tap()
  await page.getByTestId("agenda").waitFor()
}

/** Shows the day in the agenda, and returns its row. */
const pickDay = async (page: Page, date: Date, timeZone: string) => {
  // The full date is the name of both the button in the month and the heading in the agenda.
  const name = format(date, timeZone, { dateStyle: "full" })
  const day = page.getByRole("button", { name })
  await pressAtRest(page.getByTestId("month_handle"))
  await button(page, "Next month").waitFor()
  const month = page.getByTestId("month_calendar").getByRole("heading")
  while (!(await day.isVisible())) {
    const before = await month.textContent()
    await button(page, "Next month").tap()
    // Waits for the heading to change before looking for the day again. Otherwise a second tap
    // could come while the old month is still shown, and skip the right one.
    await expect.poll(() => month.textContent()).not.toBe(before)
  }
  await day.tap()
  return page.getByTestId("agenda").getByRole("heading", { name }).locator("..")
}

/** The dates and times in a tab of the calendar, latest first. */
const listDates = async (page: Page, tab: string): Promise<string[]> => {
  await page.getByRole("tab", { name: tab }).tap()
  return readDates(page.getByTestId("appointments"))
}

const readDates = async (list: Locator): Promise<string[]> => {
  // `allInnerTexts` doesn't wait and gives an empty array if the list isn't there yet. The default
  // turns this into no dates, so that a poll tries again instead of failing.
  const [text = ""] = await list.allInnerTexts()
  const dates = text.match(/\d\d\/\d\d\/\d{4}\s+\d\d:\d\d\s[AP]M/g) ?? []
  return dates.map((date) => date.replace(/\s+/g, " "))
}

test("a series across the change of the clocks, between New York and Berlin", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  const [hers, his] = await Promise.all([
    openAs(ann, { timezoneId: HERE }),
    openAs(ben, { timezoneId: THERE }),
  ])
  const [first, second, third] = chooseEvenings()

  await openCalendar(hers.page)
  await pickDay(hers.page, first, HERE)
  await button(hers.page, "Create").tap()
  await offerLessons(hers.page, ben.phone)

  const { page } = his
  await page.getByTestId("list_item").filter({ hasText: "Ann" }).first().tap()
  const chat = page.getByTestId("messages_list")
  // The series has four appointments, but the chat is expected to show the date of the first one
  // only.
  await expect.poll(() => readDates(chat)).toEqual([describe(first, THERE)])
  await pressAtRest(button(page, "Accept"))
  await pressAtRest(button(page, "This appointment"))
  await button(page, "Pay now").tap()
  await pressAtRest(button(page, "Credit card"))
  await payByCard(page)
  await chat.getByText("Paid", { exact: true }).waitFor()
  await settleHistory(page)

  await openCalendar(page)
  const declined = await pickDay(page, second, THERE)
  await pressAtRest(declined.getByRole("button", { name: "Decline" }))
  await pressAtRest(button(page, "This appointment"))
  await expect.poll(() => listDates(page, "Declined")).toEqual([describe(second, THERE)])

  // The rest of the series is deleted while his client is offline.
  await his.context.setOffline(true)
  await openCalendar(hers.page)
  const deleted = await pickDay(hers.page, third, HERE)
  await deleted.getByRole("button", { name: "More actions" }).tap()
  await pressAtRest(button(hers.page, "Delete"))
  // This removes the third and fourth appointments, while the paid and the declined one stay.
  await pressAtRest(button(hers.page, "All appointments"))
  // Two of the series are left, and every new user has an example.
  const whenDeleted = (page: Page) => page.getByRole("tab", { name: "Calendar 3" }).waitFor()
  await whenDeleted(hers.page)
  await his.context.setOffline(false)
  await whenDeleted(page)
  for (const [device, zone] of [
    [hers.page, HERE],
    [page, THERE],
  ] as const) {
    await expect.poll(() => listDates(device, "Paid")).toEqual([describe(first, zone)])
    await expect.poll(() => listDates(device, "Declined")).toEqual([describe(second, zone)])
  }
})

/** Fills in the form for four weekly appointments at 8 PM. */
const offerLessons = async (page: Page, phone: string) => {
  // The form must have been opened from the chosen day, because only the time is set here, not the
  // date.
  await button(page, "Choose Customer").tap()
  await page.getByRole("searchbox").fill(phone)
  await page.getByTestId("Ben").tap()
  await pressAtRest(button(page, "Continue"))
  await page.getByRole("button", { name: "Starts" }).tap()
  await page.getByRole("spinbutton", { name: "Hours" }).getByText("20", { exact: true }).tap()
  await page.getByRole("spinbutton", { name: "Minutes" }).getByText("00", { exact: true }).tap()
  await button(page, "Apply").tap()
  await page.getByLabel("Repeat").selectOption("Every Week")
  await page.getByLabel("Until").selectOption("End After")
  const field = (name: string) => page.getByRole("textbox", { name, exact: true })
  await field("Number of meetings").fill("4")
  await field("Details").fill("Guitar lesson")
  await field("Amount").fill("50")
  await pressAtRest(button(page, "Create"))
}
