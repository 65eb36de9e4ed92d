/*
 * Drives the edit screen in a real browser through `editValue`, from the call to the settled
 * promise. The tests start from the home screen, type or press like a user, and then check both
 * the result and the current route. They cover conversion by the schema, a `save` that fails or
 * refuses, leaving while a save is pending, and a structured value with its own field.
 */
import { beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { number, object, string } from "yup"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { Button } from "@/ui"
import { editValue } from "."

const field = page.getByRole("textbox", { name: "Name" })
const saveButton = page.getByRole("button", { name: "Save" })
const current = async () => (await Navigation.getCurrentRoute())?.routeName

beforeEach(async () => {
  renderRouter()
  await Navigation.reset("General")
})

test("returns the new value as converted by the schema, once there is a valid change to save", async () => {
  const result = editValue({ title: "Name", value: "Boats", schema: string().trim().required() })
  await expect.element(field).toHaveValue("Boats")
  await expect.element(saveButton).toBeDisabled()
  // The schema trims the two spaces to an empty text, which `required` then rejects, although the
  // field itself isn't empty.
  await field.fill("  ")
  await expect.element(field).toHaveAccessibleDescription("This is a required field")
  await expect.element(saveButton).toBeDisabled()
  await field.fill(" Ships ")
  await saveButton.click()
  expect(await result).toBe("Ships")
  await expect.poll(current).toBe("General")
})

test("stays open while the value can't be saved", async () => {
  const save = vi.fn<(name: string) => Promise<unknown>>()
  const result = editValue({ title: "Name", value: "", save })
  await field.fill("Ships")
  save.mockRejectedValueOnce(new Error("This name is taken"))
  await saveButton.click()
  await expect.element(page.getByRole("alert")).toHaveTextContent("This name is taken")

  // A `false` is no failure: the earlier alert disappears, no new one follows, and the button
  // stays usable for the next attempt.
  save.mockResolvedValueOnce(false)
  await saveButton.click()
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument()
  await expect.element(saveButton).toBeEnabled()
  expect(await current()).toBe("Edit")

  save.mockResolvedValueOnce(undefined)
  await saveButton.click()
  expect(await result).toBe("Ships")
  expect(save.mock.calls).toEqual([["Ships"], ["Ships"], ["Ships"]])
})

test("users who leave while the value is being saved learn if that fails, and stay where they are", async () => {
  // The executor's `resolve` and `reject` are stored here. Each call of `save` replaces them, so
  // `finish` and `fail` always act on the latest save.
  let [finish, fail] = [() => {}, (_: Error) => {}]
  const save = () => new Promise<void>((...ends) => ([finish, fail] = ends))
  // Puts another screen below the editor. If the editor closed twice, the route would be `General`
  // instead of this one.
  await Navigation.navigate("HelpAndInformation")
  const result = editValue({ title: "Name", value: "Boats", save })
  await field.fill("Ships")
  await saveButton.click()
  await Navigation.back()
  const alert = page.getByRole("alertdialog")
  await expect.element(alert).toHaveTextContent("Leave while this is being saved?")
  fail(new Error("This name is taken"))
  await expect.element(alert).not.toBeInTheDocument()
  await expect.element(page.getByRole("alert")).toHaveTextContent("This name is taken")

  const leave = async () => {
    await saveButton.click()
    await Navigation.back()
    await alert.getByRole("button", { name: "Yes" }).click()
    await expect.poll(current).toBe("HelpAndInformation")
  }
  await leave()
  expect(await result).toBeUndefined()
  // This save succeeds after the user has left. The pause below gives a mistaken second step back
  // the time to show.
  finish()
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(await current()).toBe("HelpAndInformation")

  editValue({ title: "Name", value: "Boats", save })
  await field.fill("Ships")
  await leave()
  fail(new Error("This name is taken"))
  await expect.element(alert).toHaveTextContent("Saving has failedThis name is taken")
})

test("edits a structured value with its own field", async () => {
  const edit = () =>
    editValue({
      title: "Size",
      value: { width: 1, height: 2 },
      schema: object({ width: number().max(2, "Too wide") }),
      // The height is ignored, and so is the identity of the object. "Copy" therefore makes a new
      // object that still counts as unchanged.
      isSame: (initial, current) => initial.width === current.width,
      renderField: ({ value, onSetValue }) => (
        <>
          <Button title="Narrow" onPress={() => onSetValue({ ...value, width: value.width - 1 })} />
          <Button title="Copy" onPress={() => onSetValue({ ...value })} />
          <Button title="Widen" onPress={() => onSetValue({ ...value, width: value.width + 1 })} />
        </>
      ),
    })
  const copy = page.getByRole("button", { name: "Copy" })
  const unchanged = edit()
  await copy.click()
  await Navigation.back()
  expect(await unchanged).toBeUndefined()

  const result = edit()
  await copy.click()
  await expect.element(saveButton).toBeDisabled()
  // Two presses take the width from 1 to 3, above the maximum of 2. "Narrow" then brings it to 2,
  // which is valid and still differs from the initial 1.
  await page.getByRole("button", { name: "Widen" }).click()
  await page.getByRole("button", { name: "Widen" }).click()
  await expect.element(page.getByText("Too wide")).toBeVisible()
  await expect.element(saveButton).toBeDisabled()
  await page.getByRole("button", { name: "Narrow" }).click()
  await saveButton.click()
  // The schema doesn't mention the height, but yup keeps unknown keys by default, so it is still
  // in the result.
  expect(await result).toEqual({ width: 2, height: 2 })
})
