/*
 * Runs the month calendar and the time field in a real browser and checks what they report to
 * their callbacks. The calendar is taken to both of its limits; the time field is opened, turned
 * in three ways and applied, then opened again.
 */
import { expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { render } from "@/testing/render"
import { MonthCalendar, TimeField } from "."

const onPick = vi.fn()
const day = (name: RegExp) => page.getByRole("button", { name })

test("only days between the limits can be picked, by touch and by keyboard", async () => {
  // Months count from 0, so the limits are December 15, 2026 and February 10, 2027. The lower one
  // has a time of 18:00, yet its whole day can be picked and is reported as midnight.
  const limits = { minDate: new Date(2026, 11, 15, 18), maxDate: new Date(2027, 1, 10) }
  render(<MonthCalendar current={new Date(2026, 11, 20)} {...limits} onPick={onPick} />)
  await expect.element(page.getByRole("heading")).toHaveTextContent("Dec 2026")
  await expect.element(day(/December 14/)).toBeDisabled()
  await expect.element(day(/Previous/)).toBeDisabled()
  await expect.element(day(/November 30/)).not.toBeInTheDocument()
  await day(/December 15/).click()
  expect(onPick).toHaveBeenLastCalledWith(new Date(2026, 11, 15))

  await day(/Next/).click()
  await day(/January 20/).click()
  // A month after January 20 would be past the upper limit, so the focus lands on February 10.
  await userEvent.keyboard("{PageDown}")
  await expect.element(day(/February 10/)).toHaveFocus()
  // February 10 is a Wednesday. ArrowDown would pass the limit and changes nothing, Home goes to
  // Monday the 8th, ArrowLeft to Sunday the 7th.
  await userEvent.keyboard("{ArrowDown}{Home}{ArrowLeft}{Enter}")
  expect(onPick).toHaveBeenLastCalledWith(new Date(2027, 1, 7))
  await expect.element(day(/Next/)).toBeDisabled()
})

test("the time is turned by scrolling, by pressing a number and by keyboard", async () => {
  const onChange = vi.fn()
  render(<TimeField title="Ends" value={23 * 60 + 30} firstHour={22} onChange={onChange} />)
  const apply = async () => {
    await page.getByRole("button", { name: "Apply" }).click()
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument()
    return onChange.mock.lastCall
  }
  await page.getByRole("button", { name: "Ends 11:30 PM" }).click()
  const hours = page.getByRole("spinbutton", { name: "Hours" })
  // With 22 as the first hour, this row is hour 24, which is shown as 00 but applied as 24 * 60.
  await hours.getByText("00").click()
  await expect.element(hours).toHaveAttribute("aria-valuetext", "00")
  const minutes = page.getByRole("spinbutton", { name: "Minutes" })
  minutes.element().scrollTop = 0
  await expect.element(minutes).toHaveAttribute("aria-valuenow", "0")
  ;(minutes.element() as HTMLElement).focus()
  // ArrowUp at 0 is ignored, so the two steps down end at 2.
  await userEvent.keyboard("{ArrowUp}{ArrowDown}{ArrowDown}")
  await expect.element(minutes).toHaveAttribute("aria-valuenow", "2")
  expect(await apply()).toEqual([24 * 60 + 2])

  // The mock never changes the value prop, so the dialog must start at 23:30 again and not at the
  // time applied before.
  await page.getByRole("button", { name: "Ends 11:30 PM" }).click()
  expect(await apply()).toEqual([23 * 60 + 30])
})
