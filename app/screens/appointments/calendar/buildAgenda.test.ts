/*
 * Tests how appointments are put into days, where the agenda begins and ends, which dots a day
 * gets, and what is kept from the previous agenda. The current time is passed in as a constant, so
 * the results don't depend on when the tests run. Appointments are passed with the latest first,
 * and are expected with the earliest first within a day.
 */
import { addDays, differenceInCalendarDays, endOfDay, startOfDay } from "date-fns"
import { afterEach, expect, test } from "vitest"
import { type Agenda, atTimeOf, buildAgenda, toDay } from "./buildAgenda"

const zone = process.env.TZ
// Without a zone at the start, the variable has to be deleted: assigning undefined to it would
// store the text "undefined".
afterEach(() => {
  if (zone) process.env.TZ = zone
  else delete process.env.TZ
})

/**
 * Undefined means that the agenda doesn't contain the day, while a day without appointments gives
 * an empty array.
 */
const idsOf = ({ days }: Agenda, wanted: string) =>
  days.find(({ day }) => day === wanted)?.appointmentIds

const NOW = new Date("2027-03-10T10:00:00Z")

test.each([
  // Zones east and west of UTC, and two that skip the hour after midnight in spring.
  ["Europe/Berlin", "2027-03-28"],
  ["America/New_York", "2027-03-14"],
  ["Pacific/Auckland", "2027-04-04"],
  ["Africa/Cairo", "2027-04-30"],
  ["America/Santiago", "2027-09-05"],
])(
  "%s: an appointment near midnight is on its own day, also when the clocks change",
  (tz, change) => {
    // Has to come before the dates below, which are computed in the zone that is set at that
    // moment.
    process.env.TZ = tz
    // Noon in local time, because there is no zone in the text. It is far from the hour that is
    // skipped or repeated, so a step of one day surely lands on the neighbouring date.
    const day = new Date(`${change}T12:00`)
    const [before, after] = [addDays(day, -1), addDays(day, 1)]
    const appointments = [
      { id: "first of next", appointmentDate: startOfDay(after) },
      { id: "last", appointmentDate: endOfDay(day) },
      { id: "first", appointmentDate: startOfDay(day) },
      { id: "last of previous", appointmentDate: endOfDay(before) },
    ]
    const agenda = buildAgenda(appointments, NOW)
    expect(idsOf(agenda, toDay(before))).toEqual(["last of previous"])
    expect(idsOf(agenda, change)).toEqual(["first", "last"])
    expect(idsOf(agenda, toDay(after))).toEqual(["first of next"])

    const days = agenda.days.map((entry) => entry.day)
    // Stepping by 24 hours instead of calendar days would list a day of 25 hours twice.
    expect(new Set(days).size).toBe(days.length)
    expect([days[0], days.at(-1)]).toEqual(["2020-02-01", "2028-04-10"])
    expect(toDay(atTimeOf(change, NOW))).toBe(change)
  },
)

test("the agenda ends after 13 months, or with the last appointment of the next 20 years", () => {
  const end = (days?: number) =>
    buildAgenda(
      days === undefined ? [] : [{ id: "1", appointmentDate: addDays(NOW, days) }],
      NOW,
    ).days.at(-1)!.day
  expect(end()).toBe("2028-04-10")
  expect(end(3)).toBe("2028-04-10")
  expect(end(730)).toBe(toDay(addDays(NOW, 730)))
  // That many days reach almost 8000 years ahead. The date is still valid, so without a limit the
  // agenda would get millions of days.
  expect(differenceInCalendarDays(end(2_900_000), NOW)).toBeLessThan(20 * 366)
  expect(idsOf(buildAgenda([{ id: "1", appointmentDate: new Date(0) }], NOW), "1970-01-01")).toBe(
    undefined,
  )
})

// In the second case, five appointments give only three dots, with "more" as the last.
test.each([
  [
    [-2, -1, 1],
    ["past", "past", "future"],
  ],
  [
    [-1, 1, 2, 3, 4],
    ["past", "future", "more"],
  ],
])("appointments %j hours from now have the dots %j", (hours, dots) => {
  const appointments = hours.toReversed().map((hour) => ({
    id: String(hour),
    appointmentDate: new Date(NOW.getTime() + hour * 3_600_000),
  }))
  expect(buildAgenda(appointments, NOW).dots.get(toDay(NOW))).toEqual(dots)
})

test("a change replaces only the entry of its day", () => {
  const at = (id: string, days: number) => ({ id, appointmentDate: addDays(NOW, days) })
  const before = buildAgenda([at("b", 5), at("a", 2)], NOW)
  // Compares the identity, not the content: if nothing has changed, even the array is the same
  // one.
  expect(buildAgenda([at("b", 5), at("a", 2)], NOW, before).days).toBe(before.days)

  const after = buildAgenda([at("c", 5), at("b", 5), at("a", 2)], NOW, before)
  // Both agendas start at the same day, so equal positions mean equal days. An entry counts as
  // changed if it is a new object, even with the same content.
  const changed = after.days.filter((day, index) => day !== before.days[index])
  // The two appointments have the same time. "c" comes before "b" in the input, and the reversed
  // order puts it last.
  expect(changed).toEqual([{ day: toDay(addDays(NOW, 5)), appointmentIds: ["b", "c"] }])
})
