/*
 * Checks how form values become the appointment that is sent, how the values influence each other,
 * and the limits and fees. The time zone and the clock are fixed, so that local days can be
 * compared with exact UTC times. The first table sets the clock, and nothing sets it back, so
 * later tests that care about the day give their own.
 */
import { expect, test, vi } from "vitest"
import { AppointmentRepeatType, UntilAppointmentType } from "@/foundation"
import {
  appointmentSchema,
  changeDay,
  changeEnd,
  changeStart,
  createValues,
  estimateFees,
  toAppointment,
} from "./appointmentValues"

// New York is 5 hours behind UTC in winter and 4 hours after the change in March, which the series
// below rely on.
vi.stubEnv("TZ", "America/New_York")
vi.useFakeTimers()

// The rows fit the nearest quarter of an hour plus one hour: 10:07:00 gives 11:00, while 10:07:30
// is halfway and gives 11:15. Late in the evening this passes midnight, and the day moves on to
// the 6th. A selected day is kept instead, so the last row expects the 20th and not the 21st.
test.each([
  // Now, the selected day, and the first day and time that the form offers.
  ["2027-01-05T10:07:00", undefined, "2027-01-05T11:00:00"],
  ["2027-01-05T10:07:30", undefined, "2027-01-05T11:15:00"],
  ["2027-01-05T23:10:00", undefined, "2027-01-06T00:15:00"],
  ["2027-01-05T23:10:00", "2027-01-20T23:10:00", "2027-01-20T00:15:00"],
])("at %s with the day %s, an appointment begins at %s", (now, selected, expected) => {
  vi.setSystemTime(new Date(now))
  const { appointmentDates } = toAppointment(createValues(selected))
  expect(appointmentDates).toEqual([new Date(expected).toISOString()])
})

const { ONCE, DAY, WEEK, TWO_WEEK } = AppointmentRepeatType
const { QUANTITY } = UntilAppointmentType

/** An appointment on a Wednesday from 23:30 to 00:30. The clocks change on the 14th of March. */
const values = (changes: object) => ({
  ...createValues(),
  day: new Date(2027, 2, 10),
  ...changeStart(23.5 * 60, { length: 60 }),
  ...changes,
})

// 23:30 is 04:30 UTC before the change of the clocks and 03:30 UTC after it. The last day is
// included: weekly from the 10th, an end on the 23rd gives two dates and on the 24th three. The
// daily series over a year has 367 dates, because 2028 is a leap year and both ends count.
test.each([
  [{ repeatType: ONCE }, ["2027-03-11T04:30:00.000Z"]],
  [
    { repeatType: WEEK, lastDay: new Date(2027, 2, 23) },
    ["2027-03-11T04:30:00.000Z", "2027-03-18T03:30:00.000Z"],
  ],
  [{ repeatType: WEEK, lastDay: new Date(2027, 2, 24) }, { length: 3 }],
  [{ repeatType: TWO_WEEK, lastDay: new Date(2027, 2, 23) }, { length: 1 }],
  [{ repeatType: TWO_WEEK, lastDay: new Date(2027, 2, 24) }, { length: 2 }],
  [{ repeatType: DAY, lastDay: new Date(2028, 2, 10) }, { length: 367 }],
  [{ repeatType: DAY, untilType: QUANTITY, quantity: "3" }, { length: 3 }],
])("a series has the same local time on all its days: %o", (changes, expected) => {
  const { appointmentDates, since, till } = toAppointment(values(changes))
  expect(appointmentDates).toMatchObject(expected)
  // `since` and `till` describe the first appointment alone, whatever the repetition is.
  expect([since, till]).toEqual(["2027-03-11T04:30:00.000Z", "2027-03-11T05:30:00.000Z"])
})

// The highest number depends on the repetition, so 26 passes weekly but not every two weeks. A
// single appointment ignores the number, even an empty one.
test.each([
  [{ repeatType: WEEK, quantity: "26" }, undefined],
  [{ repeatType: TWO_WEEK, quantity: "26" }, /25/],
  [{ repeatType: DAY, quantity: "51" }, /50/],
  [{ repeatType: DAY, quantity: "0" }, /less than 0/],
  [{ repeatType: DAY, quantity: "" }, /less than 0/],
  [{ repeatType: ONCE, quantity: "" }, undefined],
])("the number of appointments is limited: %o", (changes, error) => {
  const check = () => appointmentSchema.validateSync(values({ untilType: QUANTITY, ...changes }))
  if (error) expect(check).toThrow(error)
  else expect(check).not.toThrow()
})

test("a day without a time is the same in other time zones, and a price of 0 means free", () => {
  const day = new Date(2027, 2, 10)
  const sent = toAppointment(values({ day, isTimeUnknown: true, price: "0" }))
  const zones = ["Pacific/Honolulu", "America/New_York", "Pacific/Auckland"]
  // Only an instant between 10:00 and 11:00 UTC falls on 10 March in all three zones: Honolulu is
  // 10 hours behind UTC, and Auckland is 13 ahead on that date.
  const shown = zones.map((timeZone) =>
    new Date(sent.appointmentDates[0]!).toLocaleDateString("en", { timeZone }),
  )
  expect(shown).toEqual(["3/10/2027", "3/10/2027", "3/10/2027"])
  expect(sent).not.toHaveProperty("since")
  expect(sent).not.toHaveProperty("price")
})

// Months count from 0, so the chosen end is 31 May and `after` is 1 June. That start is past the
// end, which moves to a month later, 1 July. An end exactly one month after the first day counts
// as not chosen and moves along, from 10 to 11 April.
test("a series keeps its chosen end when the first day moves, as long as that is possible", () => {
  const [before, after] = [new Date(2027, 2, 11), new Date(2027, 5, 1)]
  const chosen = { ...values({}), lastDay: new Date(2027, 4, 31) }
  expect(changeDay(before, chosen).lastDay).toEqual(chosen.lastDay)
  expect(changeDay(after, chosen).lastDay).toEqual(new Date(2027, 6, 1))
  const unchosen = { ...chosen, lastDay: new Date(2027, 3, 10) }
  expect(changeDay(before, unchosen).lastDay).toEqual(new Date(2027, 3, 11))
})

// The end at 12:30 makes the length 90 minutes. An end equal to the start is kept as a value but
// doesn't replace that length, so a start at 14:00 gives 15:30.
test("the end moves with the start, by the last length that was possible", () => {
  const later = { ...createValues(), ...changeStart(11 * 60, { length: 60 }) }
  const longer = { ...later, ...changeEnd(12.5 * 60, later) }
  const tooEarly = { ...longer, ...changeEnd(11 * 60, longer) }
  expect(tooEarly.end).toBe(11 * 60)
  expect(changeStart(14 * 60, tooEarly).end).toBe(15.5 * 60)
})

test("the fees depend on the edition", () => {
  // Relies on the order in which `estimateFees` returns its properties. In the rows with a price,
  // the second fee is 3% of the price and first fee together, plus 0.30: for 300 that is 306 ×
  // 0.03 + 0.30 = 9.48.
  const rounded = (price: number, isMedical: boolean) =>
    Object.values(estimateFees(price, isMedical)).map((fee) => fee.toFixed(2))
  expect(rounded(100, true)).toEqual(["4.99", "3.45"])
  expect(rounded(300, true)).toEqual(["6.00", "9.48"])
  expect(rounded(100, false)).toEqual(["12.00", "3.66"])
  expect(rounded(0, false)).toEqual(["0.00", "0.00"])
})
