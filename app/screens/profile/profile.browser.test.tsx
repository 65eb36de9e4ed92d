/*
 * Tests the profile screen in a browser against a local service, with two signed-in users. Ann is
 * the viewer, whose session lives in the app's own Api instance; Ben acts through a second
 * session, so his changes reach the screen from outside. Both accounts are created once and keep
 * their state from test to test, so the order matters: the guest test, for instance, looks for
 * "Following" because an earlier test followed Ben.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { modalSlice } from "@/data/hooks"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, RoomType, UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { chooseFiles, makePicture } from "@/testing/media"

const api = Api.getInstance()
let ann: SignedIn
let ben: SignedIn
let his: Api

// Ann's session must be synced before a test reads api.currentUser or the local database. English
// is set first because the tests find elements by their English texts.
beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
  ben = await signIn("Ben")
  his = (await openSession(ben)).api
})
// Starts each test from the General screen, so that a profile left open by the previous one
// doesn't answer the queries.
beforeEach(async () => {
  renderRouter()
  await Navigation.reset("General")
})
afterEach(() => {
  vi.restoreAllMocks()
})

const openProfile = ({ id }: SignedIn) => Navigation.navigate("MemberProfile", { id: String(id) })
const title = page.getByTestId("member_profile_screen_title")
const field = page.getByRole("textbox")
/**
 * A name matches as a part and in any case, so "1-on-1" also finds "1-on-1 (blocked)".
 */
const button = (name: string) => page.getByRole("button", { name })
const save = () => button("Save").click()

test("the viewer edits their profile, and a refused change is undone", async () => {
  await openProfile(ann)
  await expect.element(title).toHaveTextContent("My profile")
  const request = "PUT /v1/accounts/profile"
  // The fault applies once: the first save is refused and the second, from the same open editor,
  // succeeds.
  await control("fault", ann, { request, status: 400, message: "Choose another name", times: 1 })
  await button("Username").click()
  await field.fill(" Anna ")
  await save()
  await expect.element(page.getByRole("alert")).toHaveTextContent("Choose another name")
  // The refused name must not linger in the viewer's local record.
  expect(api.currentUser?.name).toBe("Ann")
  await save()
  await expect.element(page.getByTestId("name_data")).toHaveTextContent(/^Anna$/)

  // The file is set up before the click, so that it is ready when the button asks for one.
  chooseFiles(new File([await makePicture()], "me.jpg", { type: "image/jpeg" }))
  await button("Choose a picture").click()
  await save()
  await expect.poll(() => api.currentUser?.avatar).toMatch(/^http/)

  await button("Profile Link").click()
  // A link made of "member" and Ben's id counts as taken.
  await field.fill(`member${ben.id}`)
  await expect.element(page.getByRole("status")).toHaveTextContent("is unavailable")
  // Malformed links are explained in the field's description, whereas availability is told in the
  // status element.
  for (const invalid of ["anna", "anna & ben"]) {
    await field.fill(invalid)
    await expect.element(field).toHaveAccessibleDescription("Sorry, this profile link is invalid.")
  }
  // Ann's id keeps the link unique among the accounts of the service.
  await field.fill(`anna-${ann.id}`)
  await expect.element(page.getByRole("status")).toHaveTextContent("is available")
  await save()
  await expect.element(button("Profile Link")).toHaveTextContent(`/anna-${ann.id}`)
})

test("the viewer's link is fetched when they share it, if that wasn't possible before", async () => {
  // Without a stored link, the profile has to fetch one.
  api.db.safeSave("User", { id: String(ann.id), link: null })
  // No number of times is given, so the fault lasts until clear-faults.
  await control("fault", ann, { request: "GET /v1/public/links/direct", status: 503 })
  const fetching = vi.spyOn(api.http, "getDirectLink")
  await openProfile(ann)
  // Waits until the first fetch has really failed. If the fault were cleared sooner, that fetch
  // could succeed and the retry on sharing would go untested.
  await expect.poll(() => fetching.mock.settledResults[0]?.type).toBe("rejected")
  await control("clear-faults", ann)
  const copied = vi.spyOn(navigator.clipboard, "writeText").mockResolvedValue()
  await button("Share").first().click()
  await expect.poll(() => copied.mock.lastCall?.[0]).toContain(`/direct/${ann.id}`)
  await page.getByRole("alertdialog").getByRole("button").click()
})

test("a link to another site must lead there, and can be removed", async () => {
  await openProfile(ann)
  await button("Twitter").click()
  await field.fill("https://example.com/ann")
  await expect.element(field).toHaveAccessibleDescription("Sorry! That isn't a valid URL")
  // The example links appear only along with an error.
  await expect.element(page.getByText("https://twitter.com/@username")).toBeVisible()
  await field.fill("twitter.com/ann")
  await save()
  await expect.element(button("Twitter")).toHaveTextContent("twitter.com/ann")
  await button("Twitter").click()
  await field.fill("")
  await save()
  await expect.element(button("Twitter")).not.toHaveTextContent("twitter.com")
  // A removed link may be stored as null, undefined or an empty string; all three pass.
  await expect.poll(() => api.currentUser?.twitterProfile || "").toBe("")
})

test("another user's profile follows their changes", async () => {
  const contacts = [String(ann.id)]
  const boats = { type: RoomType.GROUP, name: "Boats", opened: true, contacts }
  const { data: room } = await his.createRoom(boats)
  // A room is shown to everyone only after this step; being opened isn't enough, as the test of
  // the viewer's own rooms also shows.
  await his.updateRoom({ id: room.id, isPublic: true })
  await openProfile(ben)
  await expect.element(title).toHaveTextContent("Ben")
  const profile = page.getByTestId("member_profile_screen")
  await expect.element(profile.getByText("Boats")).toBeVisible()

  // Ben's session makes the change while Ann has his profile open, so the new name and text must
  // arrive without reopening it.
  await his.updateProfile({ name: "Benjamin", about: "I build boats" })
  await expect.element(title).toHaveTextContent("Benjamin")
  await expect.element(page.getByText("I build boats")).toBeVisible()

  const clipboard = vi.spyOn(navigator.clipboard, "writeText")
  // The first copy fails and must lead to an alert, the second succeeds and shows the banner.
  clipboard.mockRejectedValueOnce(new DOMException("Not focused")).mockResolvedValue()
  const copy = () => button("Copy").first().click()
  await copy()
  await page.getByRole("alertdialog").getByRole("button").click()
  await copy()
  await expect.element(page.getByText("Copied")).toBeVisible()

  await button("Follow").click()
  await expect.element(button("Following")).toBeVisible()
  const mute = page.getByRole("switch", { name: "Mute notifications" })
  await mute.click()
  await expect.element(mute).toBeChecked()
  // The switch alone could be ahead of the data, so the stored user is checked as well.
  await expect.poll(() => api.db.getById("User", String(ben.id))?.muted).toBe(true)

  await button("Set an alias").click()
  // The editor still names the real username, while the title shows the alias once it is saved.
  await expect.element(page.getByText("Username: Benjamin")).toBeVisible()
  await field.fill("Big Ben")
  await save()
  await expect.element(title).toHaveTextContent("Big Ben")
})

// Four rooms are one more than the list shows at first, so three switches appear before "Show
// more" and four after it. The counts cover Ann's whole list: another own room from an earlier
// test would break them.
test("the viewer decides which of their rooms others see", async () => {
  for (const name of ["Canoes", "Kayaks", "Rafts", "Ships"])
    await api.createRoom({ type: RoomType.GROUP, name, opened: true })
  await openProfile(ann)
  const switches = page.getByRole("switch", { name: "Show to everyone" })
  await expect.poll(() => switches.all()).toHaveLength(3)
  await button("Show more").click()
  await expect.poll(() => switches.all()).toHaveLength(4)
  // Asks as Ben, so the result is what others see and not the state of Ann's switches.
  const listed = () => his.fetchPublicRooms({ id: String(ann.id) })
  expect(await listed()).toEqual([])
  await switches.first().click()
  await expect.poll(listed).toHaveLength(1)
})

test("links of other users open only web pages", async () => {
  await his.updateProfile({ personalSite: "https://example.com/ben" })
  await openProfile(ben)
  const openWindow = vi.spyOn(window, "open").mockReturnValue(null)
  await button("Personal Site").click()
  expect(openWindow.mock.lastCall?.[0]).toBe("https://example.com/ben")

  // Forgets the call for the valid link, so that the last check counts only the second click.
  openWindow.mockClear()
  // Written straight into the local database, so the profile shows this address without an update
  // through the service.
  api.db.safeSave("User", { id: String(ben.id), personalSite: "javascript://x/%0aalert(1)" })
  await button("Personal Site").click()
  await expect.element(page.getByText("Sorry! That isn't a valid URL")).toBeVisible()
  expect(openWindow).not.toHaveBeenCalled()
  // Exact, because a name otherwise matches any button that contains these letters.
  await page.getByRole("button", { name: "OK", exact: true }).click()
})

test("guests are asked to register", async () => {
  const id = String(ann.id)
  // Only the local record turns Ann into a guest. The last line of the test turns her back, as the
  // next test shares this database.
  api.db.safeSave("User", { id, type: UserType.GUEST })
  await openProfile(ben)
  await expect.element(page.getByRole("switch", { name: "Mute notifications" })).toBeDisabled()
  for (const name of ["Following", "Set an alias", "1-on-1"]) {
    modalSlice.stopTimer()
    await button(name).first().click()
    expect(modalSlice.getState().modalVisible).toBe(true)
  }
  api.db.safeSave("User", { id, type: UserType.USER })
})

test("a 1-on-1 chat is offered with blocked users, but not with those who don't want one", async () => {
  // Creating, syncing and then leaving the direct room leads to the "(blocked)" label on the
  // button.
  const { data: room } = await api.http.createRoom({
    type: RoomType.DIRECT,
    contacts: [String(ben.id)],
  })
  await api.syncRoom({ id: room.id })
  await api.leaveRoom({ id: room.id })
  await openProfile(ben)
  await expect.element(button("1-on-1 (blocked)")).toBeVisible()
  await his.updateProfile({ oneOnOneAvailability: false })
  // Leaves the profile and opens it anew after Ben's change.
  await Navigation.reset("General")
  await openProfile(ben)
  // Proves that the profile is drawn. Without this, the check for a missing button would also pass
  // on an empty screen.
  await expect.element(button("Profile Link")).toBeVisible()
  await expect.element(button("1-on-1")).not.toBeInTheDocument()
})
