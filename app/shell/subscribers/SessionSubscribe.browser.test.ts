/*
 * Checks in a real browser how screens and dialogs react to events of the data services. Each test
 * starts from a freshly rendered router at General, emits on the shared emitter or navigates, then
 * looks at the current route and the open alert. The emitter belongs to the Api singleton, the
 * same one SessionSubscribe listens to.
 */
import { beforeEach, expect, test } from "vitest"
import { page } from "vitest/browser"
import { Api, type BackgroundFailure } from "@/data/services"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { holdUnsavedWork } from "@/platform/updates"
import { renderRouter } from "../testRouter"

const { emitter } = Api.getInstance()
/**
 * A locator searches the page anew at each use, so this one finds whichever alert is open at the
 * time.
 */
const alert = page.getByRole("alertdialog")

beforeEach(async () => {
  renderRouter()
  await Navigation.reset("General")
})

test.each<[BackgroundFailure, string]>([
  [{ code: "roomNotFetched" }, "Something went wrong"],
  [{ code: "commentsDisabled" }, "Comments for current post was disabled"],
  [{ code: "editRefused", reason: new Error("Too long") }, "Too long"],
])("reports %j", async (failure, text) => {
  emitter.emit("onBackgroundFailure", failure)
  await expect.element(alert).toHaveTextContent(text)
  // Closes the alert, so that it isn't left open for the next case.
  await alert.getByRole("button").click()
})

test.each([
  ["2", "MemberProfile", 0],
  ["1", "General", 1],
])(
  "after access to room %s is lost, a profile opened in room 1 becomes %s",
  async (roomId, expected, alerts) => {
    // The stack becomes General, RoomInfo 2, RoomInfo 1, MemberProfile. Losing room 2 leaves the
    // profile on top without an alert. Losing room 1 closes the profile opened from it, ends at
    // General and shows the notice once.
    await Navigation.navigate("RoomInfo", { roomId: "2" })
    await Navigation.push("RoomInfo", { roomId: "1" })
    await Navigation.navigate("MemberProfile", { id: "3" })
    const notice = { title: "Weekend", body: "Has been closed" }
    await emitter.emitAndWait("onRoomLeaving", { roomId, notice })
    expect((await Navigation.getCurrentRoute())?.routeName).toBe(expected)
    expect(alert.elements()).toHaveLength(alerts)
  },
)

test("an open payment sheet doesn't keep the screens of a lost room open", async () => {
  await Navigation.navigate("SubscriptionOptions", { roomId: "1" })
  const screen = (await Navigation.getCurrentRoute())?.key
  expect(screen).toBeTruthy()
  // Marks the sheet's screen as having unsaved work, which must not hold up the closing.
  holdUnsavedWork({ screen })
  await emitter.emitAndWait("onRoomLeaving", { roomId: "1" })
  expect((await Navigation.getCurrentRoute())?.routeName).toBe("General")
})

test.each<[string, () => unknown, string]>([
  ["its session ends", () => emitter.emitAndWait("onSessionEnding"), "Update"],
  [
    "another tab takes the account",
    () => emitter.emit("onAuthenticated", undefined, false),
    "Update",
  ],
  ["another screen opens", () => Navigation.navigate("HelpAndInformation"), "Not sent"],
])("a question counts as cancelled when %s", async (_, end, remaining) => {
  const answers: string[] = []
  const question = (title: string) => ({
    title,
    buttons: [
      { label: "No", role: "cancel" as const, onPress: () => answers.push(`${title}: no`) },
      { label: "Yes", onPress: () => answers.push(`${title}: yes`) },
    ],
  })
  showAlert(question("Publish"))
  // Answered before the end, so "Publish" must give its one "yes" and no later "no".
  await alert.getByRole("button", { name: "Yes" }).click()
  showAlert(question("Leave"))
  showAlert({ title: "Not sent", buttons: [{ label: "Ok" }] })
  showAlert(question("Delete"))
  // Being general, "Update" outlives the end of a session. It adds no answer in any case, as it is
  // never cancelled here.
  showAlert({ ...question("Update"), isGeneral: true })
  await end()
  // This retries until the expected alert is on top, so the answers are read only after the
  // dialogs have changed. Opening another screen cancels the questions but keeps the plain notice
  // "Not sent", which comes before "Update".
  await expect.element(alert).toHaveAccessibleName(remaining)
  expect(answers).toEqual(["Publish: yes", "Leave: no", "Delete: no"])
})
