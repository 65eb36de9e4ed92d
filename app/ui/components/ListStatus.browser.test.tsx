/*
 * Checks what the user sees after a failed load, for a list and for a single record, and what
 * triggers another attempt. `ListStatus` gets its error as a prop, while `MissingRecord` calls
 * `load` itself and has to interpret the rejection.
 */
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { HttpError } from "@/platform/http"
import { render } from "@/testing/render"
import { EmptyData } from "./EmptyData"
import { ListStatus } from "./ListStatus"
import { MissingRecord } from "./MissingRecord"

const empty = <EmptyData iconName="card" description="Nothing yet" />
const reload = () => page.getByRole("button", { name: "Load again" }).click()

test("a failed list loads again when the user wants to, and when the network returns", async () => {
  const onReload = vi.fn()
  render(<ListStatus error="Busy" onReload={onReload} empty={empty} />)
  await expect.element(page.getByRole("alert")).toHaveTextContent("Busy")
  await reload()
  expect(onReload).toHaveBeenCalledTimes(1)
  // Imitates the return of the network; the failed list must react without a press.
  dispatchEvent(new Event("online"))
  expect(onReload).toHaveBeenCalledTimes(2)
  render(<ListStatus onReload={onReload} empty={empty} />)
  await expect.element(page.getByText("Nothing yet")).toBeVisible()
  dispatchEvent(new Event("online"))
  // The second render has no error, so the event adds no call.
  expect(onReload).toHaveBeenCalledTimes(2)
})

test("a record is only said not to exist if the service says so", async () => {
  // The first attempt fails with 429, and later ones with 404. Only the 404 may lead to the text
  // "No such person".
  const load = vi
    .fn()
    .mockRejectedValueOnce(new HttpError("429", { status: 429, data: { message: "Busy" } }))
    .mockRejectedValue(new HttpError("Gone", { status: 404, data: undefined }))
  render(<MissingRecord iconName="person" description="No such person" load={load} />)
  await expect.element(page.getByRole("alert")).toHaveTextContent("Busy")
  await reload()
  await expect.element(page.getByText("No such person")).toBeVisible()
})
