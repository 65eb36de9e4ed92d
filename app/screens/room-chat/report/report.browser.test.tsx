/*
 * Drives the report screen against the local service, in a session that is opened beforehand. The
 * test lets one report fail, sends it again and inspects what the successful call was given.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"

const api = Api.getInstance()
let ann: SignedIn
beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})

const option = (name: string) => page.getByRole("radio", { name })
const submit = page.getByRole("button", { name: "Submit" })
const dialog = page.getByRole("alertdialog")

test("after a failure, the report keeps its text and can be sent again", async () => {
  const report = vi.spyOn(api.http, "reportAbuse")
  const { id: roomId } = api.db.getCollection("Room").at(0)!
  renderRouter()
  // Puts a screen below the report, to which closing it can return.
  await Navigation.reset("General")
  await Navigation.navigate("ReportAbuse", { path: "RoomChat", props: { roomId, topicId: "5" } })
  await expect.element(page.getByRole("heading", { name: "Report a Group" })).toBeVisible()

  await option("Other").click()
  await expect.element(page.getByRole("textbox")).toHaveFocus()
  await userEvent.keyboard("Spoilers")
  await option("Abusive or harmful").click()
  // The input is gone with its reason, but its text is still expected in the request at the end.
  expect(page.getByRole("textbox").query()).toBeNull()
  await control("fault", ann, { request: "POST /v1/report/abuse", status: 400, times: 1 })
  await submit.click()
  await expect.element(dialog).toHaveTextContent("Something's not working right")
  await dialog.getByRole("button").click()
  await expect.element(dialog).not.toBeInTheDocument()

  // Forgets the failed call, so that the count below covers the second attempt alone.
  report.mockClear()
  // The delay keeps the request open while the second click of the double click arrives, which
  // must not send another report.
  await control("fault", ann, { request: "POST /v1/report/abuse", delay: 300, times: 1 })
  await submit.dblClick()
  await expect.element(dialog).toHaveTextContent("Your report was sent")
  expect(report).toHaveBeenCalledOnce()
  // `messageUuid` is undefined in this call, which `toEqual` treats like a missing property.
  expect(report.mock.lastCall).toEqual([
    { roomId, topicId: "5", reason: "abusiveOption", comment: "Spoilers" },
  ])
  await dialog.getByRole("button").click()
  await expect.poll(async () => (await Navigation.getCurrentRoute())?.routeName).toBe("General")
})
