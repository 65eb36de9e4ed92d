/*
 * Drives the people screens in a browser against a local service, with Ann as the viewer. Ann's
 * session and Ben's account are created once and shared by the tests, while faults, spies and the
 * current screen are reset around each one. What a test changes in the service stays there, so the
 * order matters: the second test finds Ben only because the first one leaves him followed.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, noop, URI_PREFIX } from "@/foundation"
import { ownLinks } from "@/platform/links"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { pressLong } from "@/testing/fingers"
import { control, type SignedIn, signIn } from "@/testing/localService"

const api = Api.getInstance()
let ann: SignedIn
let benId: string
// The locale comes first because the tests look for English words. Ben signs in only to get an
// account with an id; the session of `api` is Ann's.
beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  benId = String((await signIn("Ben")).id)
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})
// The service keeps faults until they are cleared, and some tests leave theirs behind. Afterwards
// each test starts from General.
beforeEach(async () => {
  await control("clear-faults", ann)
  renderRouter()
  await Navigation.reset("General")
})

// Removes the spies on `createRoom`, so that the next test counts its calls from zero.
afterEach(() => void vi.restoreAllMocks())

/**
 * Locators search only when they are used, so they can be defined before anything is rendered.
 */
const list = page.getByTestId("users_list")
const row = (name: string) => list.getByTestId(name)
const action = (name: string) => page.getByRole("dialog").getByRole("button", { name })
/**
 * A pattern is for labels whose count doesn't matter or is missing, as after a failed load.
 */
const tab = (name: string | RegExp) => page.getByRole("tab", { name })
/**
 * Lets the service refuse one kind of request until the faults are cleared. The message is what
 * the tests then expect on the screen.
 */
const fail = (request: string) =>
  control("fault", ann, { request, status: 400, message: "Not now" })

test("the lists follow what the viewer does, and can be searched", async () => {
  await api.followUser({ userId: benId })
  await Navigation.navigate("People")
  await expect.element(tab("Following 1")).toBeVisible()
  await pressLong(row("Ben"))
  // The button is named after the present state, so pressing "Following" unfollows Ben. The popup
  // stays open for the next press, until Escape closes it.
  await action("Following").click()
  await expect.element(tab("Following 0")).toBeInTheDocument()
  await action("Follow").click()
  await expect.element(tab("Following 1")).toBeInTheDocument()
  await userEvent.keyboard("{Escape}")

  await tab(/Followers/).click()
  // The odd capitals show that the search ignores case. No step here makes Priya a follower; the
  // local service brings her along.
  await userEvent.fill(page.getByTestId("people").getByRole("searchbox"), "pRiYa")
  await expect.element(tab("Followers 1")).toBeVisible()
  await expect.element(row("Priya Raman")).toBeVisible()
  // Ben is still followed, but the search text also applies to this tab and doesn't match him.
  await tab("Following 0").click()
  await expect.element(list).toHaveTextContent("No results")
})

test("if one list can't be loaded, the other one is still shown", async () => {
  // Only this request fails. `useFollowing` catches failures for each list separately, so the
  // followers still arrive.
  await fail("GET /v1/accounts/followings")
  await Navigation.navigate("People")
  await expect.element(list.getByRole("alert")).toHaveTextContent("Not now")
  await tab(/Followers/).click()
  await expect.element(row("Priya Raman")).toBeVisible()
  await tab(/Following/).click()
  // Must come before the press, or loading again would fail too.
  await control("clear-faults", ann)
  await page.getByRole("button", { name: "Load again" }).click()
  await expect.element(row("Ben")).toBeVisible()
})

test("opening a direct chat with a blocked user lifts the block", async () => {
  const { data: room } = await api.http.createRoom({ type: "DIRECT", contacts: [benId] })
  await api.syncRoom({ id: room.id })
  // Leaving the direct room is what puts Ben on the list of blocked users.
  await api.leaveRoom({ id: room.id })
  await Navigation.navigate("BlockedUsers")
  await pressLong(row("Ben"))
  await action("1-on-1 (blocked)").click()
  // The same id proves that the old room is opened again, not a second one.
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "RoomChat", params: { roomId: room.id } })
  // Waits, because the block may be lifted only after the room is on the screen.
  await vi.waitFor(() => expect(api.getBlockedUsers()[0]).toHaveLength(0))
})

test("a link to a direct chat asks first, unless there is a chat already", async () => {
  // The spy lets calls through and counts them. Of all the openings below, only the one confirmed
  // with "Yes" may create a room.
  const creating = vi.spyOn(api.http, "createRoom")
  const { id } = await signIn("Mallory")
  const follow = async () => {
    await Navigation.reset("General")
    ownLinks.open(`${URI_PREFIX}room/members/direct/${id}`)
  }
  const alert = page.getByRole("alertdialog")
  await follow()
  await expect.element(alert).toHaveTextContent("Do you want to start a chat with Mallory?")
  // The question appears above the profile, and no room may exist before the answer.
  expect(await Navigation.isCurrentRoute(["MemberProfile"])).toBe(true)
  expect(creating).not.toHaveBeenCalled()
  await alert.getByRole("button", { name: "Yes" }).click()
  await expect.poll(() => Navigation.isCurrentRoute(["RoomChat"])).toBe(true)
  const roomId = String((await Navigation.getCurrentRoute())?.params?.roomId)
  // Brings the new room into the stored ones, so that the link finds it and doesn't ask again.
  await api.syncRooms()
  await follow()
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "RoomChat", params: { roomId } })

  // A stored chat also opens without a network.
  await Navigation.reset("General")
  await control("fault", ann, { request: "* *", drop: true })
  // `isChosen` stands for a deliberate choice, so no question has to be answered first.
  await Navigation.navigate("DirectChat", { id: String(id), isChosen: true })
  await expect.poll(() => Navigation.isCurrentRoute(["RoomChat"])).toBe(true)
  await control("clear-faults", ann)

  // Leaving blocks Mallory. After the sync the client knows this, and the link asks the other
  // question.
  await api.leaveRoom({ id: roomId })
  await api.syncBlockedUsers()
  await follow()
  await expect.element(alert).toHaveTextContent("You have blocked Mallory.")
  await alert.getByRole("button", { name: "Cancel" }).click()
  expect(creating).toHaveBeenCalledOnce()
})

test("a chat is also offered with people who don't want one, and the service says why not", async () => {
  const shy = await signIn("Shy")
  // Shy's setting is changed in a separate session, so `api` remains signed in as Ann.
  const { api: theirs } = await openSession(shy)
  await theirs.updateProfile({ oneOnOneAvailability: false })
  await theirs.destroySession(false)
  await api.followUser({ userId: String(shy.id) })
  await Navigation.navigate("People")
  await pressLong(row("Shy"))
  await action("1-on-1").click()
  await expect.element(page.getByText("This person doesn't chat with everybody")).toBeVisible()
})

test("a direct chat with oneself is the own profile", async () => {
  const id = String(ann.id)
  await Navigation.navigate("DirectChat", { id })
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "MemberProfile", params: { id } })
  // Going back has to reach General directly, which shows that the redirecting screen isn't left
  // in the history.
  await Navigation.back()
  expect(await Navigation.isCurrentRoute(["General"])).toBe(true)
})

test("if a direct chat can't be opened, the user learns why and returns", async () => {
  const { id } = await signIn("Nina")
  await fail("POST /v1/rooms/direct")
  await Navigation.navigate("DirectChat", { id: String(id), isChosen: true })
  await expect.element(page.getByText("Not now")).toBeVisible()
  // The failed screen has gone, and the user is back where the test began.
  expect(await Navigation.isCurrentRoute(["General"])).toBe(true)
})

test("a direct chat doesn't open if the user has left meanwhile", async () => {
  const { id } = await signIn("Nina")
  const creating = vi.spyOn(api.http, "createRoom")
  await Navigation.navigate("DirectChat", { id: String(id), isChosen: true })
  // Leaving makes sense only once the request is under way; before that, nothing could arrive
  // late.
  await vi.waitFor(() => expect(creating).toHaveBeenCalledOnce())
  await Navigation.navigate("PrivacyAndSecurity")
  // Waits until the request has settled, whether it succeeds or not. The empty timeout then lets
  // the code that follows it run, since checking earlier would pass even if the chat opened a
  // moment later.
  await creating.mock.results[0]!.value.catch(noop)
  await new Promise((resolve) => setTimeout(resolve))
  expect(await Navigation.isCurrentRoute(["PrivacyAndSecurity"])).toBe(true)
})

// The friends come with the route, so the service needs no preparation.
test("the friends in a room are listed with the name of the room", async () => {
  const friends = [{ id: benId, visibleAs: "Ben", avatar: null, about: "Likes boats" }]
  await Navigation.navigate("RoomFriends", { friends, roomName: "Harbour" })
  const friendList = page.getByTestId("room_friends_list")
  await expect.element(friendList).toHaveTextContent('1 of your friends in "Harbour"')
  await friendList.getByTestId("Ben").click()
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "MemberProfile", params: { id: benId } })
})
