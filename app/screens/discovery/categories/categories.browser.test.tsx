/*
 * Tests the category picker in its three modes, with navigation replaced by mocks. The action and
 * both mocks write to `events`, so a single comparison checks what was reported and in which
 * order. As `pop` doesn't really close anything, the screen stays open after it is confirmed.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { hasUnsavedWork } from "@/platform/updates"
import { renderScreen } from "@/testing/renderScreen"
import { DiscoveryCategoriesScreen } from "."

const events: unknown[] = []
beforeAll(() => Localization.setLocale("en"))
beforeEach(() => {
  // Emptied in place, as the array is a constant that the callbacks share.
  events.length = 0
  vi.spyOn(Navigation, "pop").mockImplementation(async () => void events.push("closed"))
  vi.spyOn(Navigation, "setParams").mockImplementation(async (changes) => void events.push(changes))
})

const open = (parameters: object) =>
  renderScreen(DiscoveryCategoriesScreen, {
    action: (ids: string[]) => events.push(ids),
    ...parameters,
  })
/**
 * An exact name is needed, since "All" is also part of "All categories".
 */
const chip = (name: string) => page.getByRole("checkbox", { name, exact: true })
/**
 * Each group has a chip named "All", so it must be looked up within its group.
 */
const whole = (parent: string) =>
  page.getByRole("group", { name: parent }).getByRole("checkbox", { name: "All", exact: true })
const confirm = page.getByTestId("save_categories_button")

test("the discovered rooms are filtered by all categories until another one is selected", async () => {
  open({})
  await chip("Artist").click()
  await expect.element(chip("All categories")).not.toBeChecked()
  await chip("Artist").click()
  await expect.element(chip("All categories")).toBeChecked()

  await whole("Creators").click()
  // Artist belongs to Creators, so this press removes it while the chip of the group stays
  // selected. The next press on that chip then removes the rest, which leaves nothing to confirm.
  await chip("Artist").click()
  await expect.element(whole("Creators")).toBeChecked()
  await whole("Creators").click()
  await expect.element(confirm).toBeDisabled()

  await chip("Career").click()
  await confirm.click()
  const career = { id: "1030", name: "Career", parentName: "Coaches", parentId: "1000" }
  expect(events).toEqual([["1030"], "closed", { selectedCategories: [career] }])
})

test("a room has one to three categories", async () => {
  open({ isRoomCreation: true, selectedCategories: [{ id: "5010", name: "Artist" }] })
  await expect.element(confirm).toHaveTextContent("Save 1 subcategory")
  await chip("Artist").click()
  await expect.element(confirm).toBeDisabled()
  // Four categories are one too many. Removing Career leaves three, whose ids are reported in the
  // order of selection.
  for (const name of ["Blogger", "Dancer", "Writer", "Career"]) await chip(name).click()
  await expect.element(confirm).toBeDisabled()
  await chip("Career").click()
  await expect.element(confirm).toHaveTextContent("Save 3 subcategories")
  await confirm.click()
  expect(events[0]).toEqual(["5040", "5050", "5120"])
})

test("the selection of interests can be skipped", async () => {
  open({ isInterestsSelection: true })
  await expect.element(confirm).toHaveTextContent("Skip")
  await expect.element(page.getByRole("button", { name: "Go back" })).not.toBeInTheDocument()
  await chip("Artist").click()
  // Polled, because the state of unsaved work may follow the press with a delay. Restoring the
  // initial selection clears it again.
  await expect.poll(hasUnsavedWork).toBe(true)
  await chip("Artist").click()
  await expect.poll(hasUnsavedWork).toBe(false)
  await confirm.click()
  expect(events).toEqual([[], "closed", { selectedCategories: [] }])
})
