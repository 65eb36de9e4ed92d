/*
 * Drives the room info screen in a browser against a local service, with one signed-in client
 * shared by the tests. Each test starts on the screen of a newly created group, so changes to one
 * room don't reach the next test. Faults are planted in the service before the action that should
 * meet them. The tests then compare what the screen shows with what the client has stored or what
 * a spied method returned.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { pressLong } from "@/testing/fingers"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { chooseFiles, makePicture } from "@/testing/media"

const api = Api.getInstance()
let ann: SignedIn
/**
 * Assigned before each test, so it must be read inside a test and not while the module loads.
 */
let roomId: string

beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})
beforeEach(async () => {
  const { data } = await api.createRoom({ type: RoomType.GROUP, name: "Boats", opened: true })
  roomId = data.id
  renderRouter()
  await Navigation.reset("General")
  await Navigation.navigate("RoomInfo", { roomId })
})
afterEach(() => {
  // The spies sit on objects that outlive a test, such as `api.http` and the clipboard.
  vi.restoreAllMocks()
})

/**
 * A locator searches again on every use, so it can be created before a screen has been rendered.
 */
const field = page.getByRole("textbox")
const press = (name: string) => page.getByRole("button", { name, exact: true }).click()
/**
 * `times: 1` lets the next attempt in the same test succeed without clearing the fault.
 */
const refuseOnce = (message: string) =>
  control("fault", ann, { request: "PATCH /v1/rooms/*", status: 400, message, times: 1 })

test("a refused name is undone, and the user can try again", async () => {
  await press("Group name: Boats")
  await refuseOnce("Choose another name")
  await field.fill(" Ships ")
  await press("Save")
  await expect.element(page.getByRole("alert")).toHaveTextContent("Choose another name")
  // Read once, without polling: the old name has to be back in the store by the time the alert is
  // visible.
  expect(api.db.getById("Room", roomId)?.name).toBe("Boats")
  // The field isn't filled again, so this also checks that the typed name survived the refusal.
  await press("Save")
  await expect.element(page.getByRole("button", { name: "Group name: Ships" })).toBeVisible()
})

test("a refused picture is undone and reported", async () => {
  const picture = page.getByTestId("room_avatar").getByRole("button")
  const shown = page.getByTestId("room_avatar").getByRole("img")
  const choose = async () => {
    // The file has to be ready before the click, because pressing the picture is what asks for it.
    chooseFiles(new File([await makePicture()], "boat.jpg", { type: "image/jpeg" }))
    await picture.click()
    await press("Save")
  }
  await refuseOnce("Not this one")
  await choose()
  await expect.element(page.getByText("Not this one")).toBeVisible()
  await press("OK")
  // The new room had no picture, so undoing the change means that no image is left at all.
  await expect.element(shown).not.toBeInTheDocument()
  await choose()
  // A local preview with a `blob:` or `data:` address wouldn't match; the image must have an
  // address on a server.
  await expect.poll(() => api.db.getById("Room", roomId)?.image).toMatch(/^http/)
})

test("refused categories are undone and reported", async () => {
  const section = page.getByRole("group", { name: "Category" })
  const choose = async (name: string) => {
    await section.getByRole("button").click()
    await page.getByRole("checkbox", { name, exact: true }).click()
    await page.getByTestId("save_categories_button").click()
  }
  // The spy still calls the real method. It only gives access to the promise of the first save.
  const saving = vi.spyOn(api.http, "updateRoom")
  await choose("Artist")
  await expect.element(section).toHaveTextContent("Creators: Artist")
  // The client shows the change before the service has answered.
  await expect.poll(() => saving.mock.results).toHaveLength(1)
  // The first save must be finished before the fault is planted, or the fault could hit "Artist"
  // instead of "Dancer".
  await saving.mock.results[0]!.value
  await refuseOnce("Too many")
  await choose("Dancer")
  await expect.element(page.getByText("Too many")).toBeVisible()
  await press("OK")
  // The `$` matters: "Artist" must be followed directly by the label of the button, so a remaining
  // "Dancer" would fail.
  await expect.element(section).toHaveTextContent(/Creators: ArtistEdit$/)
})

test("the user learns that the description can't be copied", async () => {
  await api.updateRoom({ id: roomId, description: "Every Sunday" })
  vi.spyOn(navigator.clipboard, "writeText").mockRejectedValue(new DOMException("Not focused"))
  await pressLong(page.getByText("Every Sunday"))
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Something went wrong")
})

test("a new link has to be long enough and free", async () => {
  // This room only exists to occupy a link. Its id in the alias keeps the alias different from
  // room to room.
  const { data: other } = await api.createRoom({ type: RoomType.GROUP, name: "Taken" })
  const taken = `taken-${other.id}`
  await api.updateRoomLinkAlias({ roomId: other.id, linkAlias: taken })

  await page.getByText("Invite someone to the group with this link").click()
  // Five letters, one fewer than the minimum.
  await field.fill("boats")
  await expect.element(field).toHaveAccessibleDescription("This must be at least 6 characters")
  await field.fill(taken)
  await expect.element(page.getByRole("status")).toHaveTextContent(`${taken} is unavailable`)
  await field.fill(`boats-${roomId}`)
  await expect.element(page.getByRole("status")).toHaveTextContent(`boats-${roomId} is available`)
  await press("Save")
  await expect.element(page.getByText(`/boats-${roomId}`).first()).toBeVisible()
})

test("a link that couldn't be fetched in advance is fetched when the user shares it", async () => {
  const open = async () => {
    const { data } = await api.createRoom({ type: RoomType.GROUP, name: "Late", opened: true })
    // Without `times`, the fault lasts until it is cleared, so a repeated request in advance fails
    // too.
    await control("fault", ann, { request: "GET /v1/public/links/room", status: 503 })
    const fetching = vi.spyOn(api.http, "getDeepLink")
    await Navigation.replace("RoomInfo", { roomId: data.id })
    await expect
      .poll(() => fetching.mock.settledResults.map(({ type }) => type))
      .toContain("rejected")
    // Waits for the requests that are still running, so that none of them succeeds once the faults
    // are cleared.
    await Promise.allSettled(fetching.mock.results.map(({ value }) => value))
    await control("clear-faults", ann)
  }
  const share = vi.spyOn(navigator.clipboard, "writeText").mockResolvedValue()
  await open()
  await press("Share")
  // The `s` flag lets the dot match line breaks between the invitation and the link.
  await expect.poll(() => share.mock.lastCall?.[0]).toMatch(/join the group Late .*https?:/s)
  await press("OK")
  // Otherwise the second `open` would find the rejection of the first room among the recorded
  // results and stop waiting too early.
  vi.restoreAllMocks()

  await open()
  await page.getByText("Invite via QR Code").click()
  const route = () => Navigation.getCurrentRoute()
  await expect.poll(route).toMatchObject({
    routeName: "QRCodeViewer",
    params: { link: expect.stringMatching(/^http/) },
  })
})

test("what the viewer can change follows their role immediately", async () => {
  // Ben has a client of his own, so Ann's screen learns of his changes only through the service.
  const { api: his } = await openSession(await signIn("Ben"))
  const contacts = [String(ann.id)]
  const { data } = await his.createRoom({ type: RoomType.GROUP, name: "Closed", contacts })
  await his.updateRoom({ id: data.id, opened: false })
  await Navigation.replace("RoomInfo", { roomId: data.id })
  const add = page.getByRole("button", { name: "Add" })
  const description = page.getByText("No description")

  // Seeing the room first gives the next check a meaning: "Add" would also be absent from a screen
  // that is still loading.
  await expect.element(page.getByText("Closed group")).toBeVisible()
  await expect.element(add).not.toBeInTheDocument()
  await his.changeAdmins({ roomId: data.id, ids: contacts, isAdd: true })
  await expect.element(add).toBeVisible()
  await expect.element(description).toBeVisible()
  await his.changeAdmins({ roomId: data.id, ids: contacts, isAdd: false })
  await expect.element(add).not.toBeInTheDocument()
  await expect.element(description).not.toBeInTheDocument()
  await his.destroySession(false)
})
