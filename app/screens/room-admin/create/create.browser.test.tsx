/*
 * Runs the wizard in a browser against a local service, from the choice of the type to the chat of
 * the new room. Ann is the user, and Ben is the person she adds. Some tests press the button that
 * creates the room, others call the `handler` that the screen for choosing people receives, which
 * lets them pass exact users. `control` makes chosen requests fail or take longer.
 */
import { beforeAll, beforeEach, expect, test } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Localization, RoomType } from "@/foundation"
import { Navigation, type Routes } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"

/**
 * Shared by all tests. Rooms aren't removed after a test, so each test that looks for rooms by
 * name needs names of its own.
 */
const api = Api.getInstance()
let ann: SignedIn
let ben: SignedIn

// The locale comes first, as the tests find elements by their English wording. Waiting for the
// sync keeps the first test from starting without Ann's data.
beforeAll(async () => {
  await Localization.setLocale("en")
  ;[ann, ben] = await Promise.all([signIn("Ann"), signIn("Ben")])
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})
// The reset puts "General" below the wizard, so each test starts with a fresh wizard that has a
// screen to go back to.
beforeEach(async () => {
  renderRouter()
  await Navigation.reset("General")
  await Navigation.navigate("RoomAdd")
})

/**
 * Radios are found by a part of their name in any case, so "Create a group" also matches "Create a
 * Group". Buttons need the exact name.
 */
const radio = (name: string) => page.getByRole("radio", { name })
const press = (name: string) => page.getByRole("button", { name, exact: true }).click()
const current = async () => (await Navigation.getCurrentRoute())?.routeName

/** Presses "Continue" and returns what the screen for choosing people receives. */
const openPicker = async () => {
  await press("Continue")
  // Navigation takes a moment. Read too early, the parameters would still be those of the wizard.
  await expect.poll(current).toBe("MembersAdd")
  return (await Navigation.getCurrentRoute())!.params as Routes["MembersAdd"]
}

/** The room whose chat is shown. */
const shownRoom = async () => {
  // Fails unless the chat is on top, so each use also checks where the wizard has led.
  const { routeName, params } = (await Navigation.getCurrentRoute())!
  expect(routeName).toBe("RoomChat")
  return api.db.getById("Room", String(params?.roomId))
}

/**
 * Must start at the first step with the channel chosen, which is the default here.
 */
const describeChannel = async (name: string) => {
  await press("Continue")
  await page.getByRole("textbox", { name: "Enter channel name" }).fill(name)
  return openPicker()
}

/** Presses the button of the screen for choosing people. A double tap must not matter. */
const create = () => page.getByRole("button", { name: "Create" }).dblClick()

/** The rooms of this name at the service. */
const findRooms = async (name: string) => {
  // Without this, the local database could lack a room that only the service knows about.
  await api.syncRooms()
  return api.db
    .getCollection("Room")
    .filtered("name == $0", name)
    .map(({ id }) => id)
}

test("only groups and channels can be open, and they are by default", async () => {
  await expect.element(radio("Create a channel")).toBeChecked()
  await expect.element(radio("Open")).toBeChecked()
  await radio("Closed").click()
  await radio("Create a group").click()
  await expect.element(radio("Closed")).toBeChecked()
  await radio("Direct Chat").click()
  await expect.element(radio("Closed")).not.toBeInTheDocument()
  // The direct chat in between drops the earlier "Closed", since it can't be open itself. The
  // group therefore starts as open again.
  await radio("Create a group").click()
  await expect.element(radio("Open")).toBeChecked()
})

test("a closed group is created with everything that the user entered, also after going back", async () => {
  await radio("Create a group").click()
  await radio("Closed").click()
  await press("Continue")
  const name = page.getByRole("textbox", { name: "Enter group name" })
  const next = page.getByRole("button", { name: "Continue" })
  // A space and a zero-width space fill the field but show nothing, so the button stays disabled.
  await name.fill(" \u200B")
  await expect.element(next).toBeDisabled()
  await name.fill(" Chess club ")
  await page.getByRole("textbox", { name: "Description" }).fill("On Mondays")
  history.back()
  await expect.element(radio("Create a group")).toBeChecked()
  await press("Continue")
  // The field keeps the outer spaces. They are trimmed only in the request, which is why the room
  // below is called "Chess club".
  await expect.element(name).toHaveValue(" Chess club ")

  const { handler } = await openPicker()
  await handler?.({ users: [String(ben.id)] }, [])
  expect(await shownRoom()).toMatchObject({
    type: RoomType.GROUP,
    name: "Chess club",
    description: "On Mondays",
    opened: false,
    members: [String(ann.id), String(ben.id)],
  })
})

test("a direct chat is created with the first phone number or user", async () => {
  await radio("Direct Chat").click()
  const { handler, multiple, excludeUsers } = await openPicker()
  expect(multiple).toBe(false)
  expect(excludeUsers).not.toContain(String(ben.id))
  // The e-mail address is dropped first and only then is the list cut to one contact, so Ben's
  // phone number remains.
  await handler?.({ users: ["ben@a.example", ben.phone] }, [{ id: "1", visibleAs: "Ben" }])
  expect((await shownRoom())?.members).toContain(String(ben.id))
})

test("after a refusal, the wizard starts again with everything that the user entered", async () => {
  await describeChannel("Refused")
  // `times: 1` limits the fault to one request. Its message is the one that the alert has to show.
  const fault = { request: "POST /v1/rooms/channel", status: 400, message: "Not now", times: 1 }
  await control("fault", ann, fault)
  await create()
  await expect.element(page.getByText("Not now")).toBeVisible()
  await press("OK")
  await expect.element(radio("Create a channel")).toBeChecked()
  await press("Continue")
  const name = page.getByRole("textbox", { name: "Enter channel name" })
  await expect.element(name).toHaveValue("Refused")
})

test("if answers of the service get lost, only the room that the user has described last remains", async () => {
  const cem = String((await signIn("Cem")).id)
  // The service carries out the request but answers with 504, so the app sees a failure although
  // the room exists.
  const lost = { isCarriedOut: true, status: 504, times: 1 }
  await control("fault", ann, { ...lost, request: "POST /v1/rooms/channel" })
  const first = await describeChannel("Lots")
  await first.handler?.({ users: [String(ben.id), cem] }, [])
  await press("OK")
  await radio("Create a group").click()
  await radio("Closed").click()
  // Both rounds describe the same group. The first loses its answer, the second gets it, and still
  // only one "Lost" may exist at the end.
  for (const isLost of [true, false]) {
    if (isLost) await control("fault", ann, { ...lost, request: "POST /v1/rooms/group" })
    await press("Continue")
    await page.getByRole("textbox", { name: "Enter group name" }).fill("Lost")
    const { handler } = await openPicker()
    await handler?.({ users: [String(ben.id)] }, [])
    if (isLost) await press("OK")
  }
  await expect.poll(current).toBe("RoomChat")
  const room = await shownRoom()
  expect(await findRooms("Lost")).toEqual([room?.id])
  expect(await findRooms("Lots")).toEqual([])
  // Cem was only in the channel. An empty `banned` and a member list without him show that the
  // channel wasn't turned into the group by removing him.
  expect(room).toMatchObject({ type: RoomType.GROUP, opened: false, banned: [] })
  expect(room?.members).toEqual([String(ann.id), String(ben.id)])
})

test("the user can't go back while the room is created, and isn't taken away from another screen", async () => {
  // The delay outlasts the wait of 300 ms below, so the loader must still be there when the test
  // checks it.
  await control("fault", ann, { request: "POST /v1/rooms/channel", delay: 1000, times: 1 })
  await describeChannel("Slow")
  await create()
  await expect.poll(current).toBe("AppLoading")
  history.back()
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(await current()).toBe("AppLoading")
  await Navigation.navigate("HelpAndInformation")
  await expect.poll(() => findRooms("Slow")).toHaveLength(1)
  // Gives a late switch to the chat time to happen, which the last check would then notice.
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(await current()).toBe("HelpAndInformation")
})
