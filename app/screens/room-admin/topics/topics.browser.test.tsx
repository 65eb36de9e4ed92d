/*
 * Drives the topic screens in a browser against a local service with two users: Ann looks at the
 * screens, and Ben changes the room from his own client. Each test starts with a new room in which
 * Rules is active and News deleted. The tests check what is visible, the current route and Ann's
 * local database. `control` makes chosen requests fail, wait or lose their answers.
 */
import { beforeAll, beforeEach, expect, test } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"

/**
 * The app's own code gets this same instance, so signing it in as Ann makes her the viewer.
 */
const api = Api.getInstance()
let ann: SignedIn
/** Ben's client, from which he manages the room. */
let his: Api
let roomId = ""

// The language is fixed because the tests find controls by their English wording.
beforeAll(async () => {
  await Localization.setLocale("en")
  const [hers, { api: ofBen }] = await Promise.all([signIn("Ann"), openSession()])
  ann = hers
  his = ofBen
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})
// A room for each test keeps changed rights, names and unfollowed topics from affecting the next
// one.
beforeEach(async () => {
  const request = { type: RoomType.GROUP, name: "Chess", contacts: [String(ann.id)] }
  roomId = (await his.http.createRoom(request)).data.id
  const { data: news } = await his.http.createTopic({ roomId, name: "News" })
  await his.http.createTopic({ roomId, name: "Rules" })
  await his.http.deleteTopic({ roomId, topicId: news.id })
  // Ben's client made the changes, so Ann's has to fetch them before the screens open.
  await api.syncRooms()
  renderRouter()
  await Navigation.reset("General")
})

/**
 * Part of the text is enough, so a heading finds the whole row, including the names below it.
 */
const row = (name: string) => page.getByRole("button").filter({ hasText: name })
const newTopic = row("#New topic")
const current = async () => (await Navigation.getCurrentRoute())?.routeName

/** Shows the actions behind a row with the keyboard, and presses one. */
const act = async (name: string, action: string) => {
  // `element()` needs the row to be there already, so this waits for it.
  await expect.element(page.getByTestId(name)).toBeVisible()
  ;(page.getByTestId(name).element() as HTMLElement).focus()
  await userEvent.keyboard("{ArrowLeft}")
  await page.getByRole("button", { name: action, exact: true }).click()
}

test("the screen follows the rights of the viewer in the room", async () => {
  await Navigation.navigate("RoomTopics", { roomId })
  await expect.element(newTopic).toBeVisible()
  // News is deleted and Ann can't restore topics yet, so no row may name it.
  await expect.element(row("#News")).not.toBeInTheDocument()

  // Nothing is reopened after this, so the visible screen has to follow the new rights by itself.
  await his.changeAdmins({ roomId, ids: [String(ann.id)], isAdd: true })
  await expect.element(row("Deleted topics")).toHaveTextContent("#News")
  await act("Rules", "Pause chat")
  const topic = () => api.db.getCollection("Topic").filtered("name == 'Rules'").at(0)
  await expect.poll(() => topic()?.isLocked).toBe(true)

  await his.changeAdmins({ roomId, ids: [String(ann.id)], isAdd: false })
  await expect.element(row("Deleted topics")).not.toBeInTheDocument()
  await his.http.updateRoom(roomId, { isTopicCreationRestricted: true })
  await expect.element(newTopic).not.toBeInTheDocument()
  // Neither a room with restricted creation nor an unknown one may keep the form open.
  for (const id of [roomId, "unknown"]) {
    await Navigation.navigate("RoomAddTopic", { roomId: id })
    await expect.poll(current).toBe("RoomTopics")
  }
})

test("unfollowed topics move to their own list, and back if the service refuses or the viewer returns", async () => {
  await Navigation.navigate("RoomTopics", { roomId })
  // `times: 1` limits the refusal to one request, so the second attempt succeeds.
  const fault = { request: "PUT /v1/notifications/*", status: 400, message: "Not now", times: 1 }
  await control("fault", ann, fault)
  await act("Rules", "Unfollow topic")
  await expect.element(page.getByText("Not now")).toBeVisible()
  await page.getByRole("button", { name: "OK", exact: true }).click()

  // Finds the row only if the refused attempt has left Rules among the active topics.
  await act("Rules", "Unfollow topic")
  await row("Unfollowed topics").click()
  await expect.poll(current).toBe("RoomInactiveTopics")
  await act("Rules", "Follow")
  await expect.element(page.getByText("You follow all topics")).toBeVisible()
  history.back()
  await expect.element(page.getByTestId("Rules")).toBeVisible()
})

test("topics are found by the name that the viewer sees", async () => {
  await Navigation.navigate("RoomTopics", { roomId })
  await page.getByTestId("search_input").fill("gener")
  await expect.element(page.getByTestId("Rules")).not.toBeInTheDocument()
  await expect.element(page.getByTestId("General")).toBeVisible()
  await page.getByTestId("search_input").fill('"')
  await expect.element(page.getByText("No results")).toBeVisible()
})

test("a new topic opens in the chat, unless its name is taken or the user has left", async () => {
  await Navigation.navigate("RoomTopics", { roomId })
  await newTopic.click()
  const name = page.getByRole("textbox", { name: "New topic" })
  const next = page.getByRole("button", { name: "Next" })
  // Nothing visible remains of these three characters.
  await name.fill("#. ")
  await expect.element(next).toBeDisabled()
  // `#`, the space and `!` are removed, which leaves `rules`. The service refuses it as a
  // duplicate of Rules, despite the different case.
  await name.fill("#ru les!")
  await expect.element(name).toHaveValue("rules")
  await next.click()
  await expect.element(page.getByRole("alert")).toHaveTextContent("Topic already exists")
  await name.fill("End_games")
  await next.click()
  await expect.poll(current).toBe("RoomChat")

  await Navigation.navigate("RoomAddTopic", { roomId })
  // Holds the request for half a second, so that Ann can leave the form before the topic is
  // created.
  await control("fault", ann, { request: "POST /v1/rooms/*/topics", delay: 500, times: 1 })
  await name.fill("Openings")
  await next.click()
  await Navigation.back()
  await Navigation.navigate("HelpAndInformation")
  const isStored = () => api.db.getCollection("Topic").filtered("name == 'Openings'").length > 0
  // The route is checked only after the topic has arrived. An earlier check could pass before the
  // form had its chance to navigate.
  await expect.poll(isStored).toBe(true)
  expect(await current()).toBe("HelpAndInformation")
})

test("a topic whose answers got lost isn't created again, and gets the corrected name", async () => {
  await Navigation.navigate("RoomAddTopic", { roomId })
  const name = page.getByRole("textbox", { name: "New topic" })
  const next = page.getByRole("button", { name: "Next" })
  for (const [typed, request] of [
    ["Gambit", "POST /v1/rooms/*/topics"],
    ["Gambit_s", "PATCH /v1/rooms/*/topics/*"],
  ] as const) {
    // `isCarriedOut` has the service do the work although the client gets a 504. The first round
    // creates Gambit; the second finds it and renames it to Gambit_s, again without a usable
    // answer.
    await control("fault", ann, { request, isCarriedOut: true, status: 504 })
    await name.fill(typed)
    await next.click()
    await expect.element(page.getByRole("alert")).toHaveTextContent("Something went wrong")
  }
  await control("clear-faults", ann)
  await name.fill("Gambits")
  await next.click()
  await expect.poll(current).toBe("RoomChat")
  // A topic created twice would appear here through the common beginning of the names, so the
  // single match rules it out.
  const topics = [...api.db.getCollection("Topic")].filter(({ name }) => name.startsWith("Gambit"))
  expect(topics).toMatchObject([{ name: "Gambits" }])
  expect((await Navigation.getCurrentRoute())?.params).toMatchObject({ topicId: topics[0]!.id })
})
