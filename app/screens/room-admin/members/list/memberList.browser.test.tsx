/*
 * Runs the member list in a browser against a local service. Before each test a new group with Ben
 * and Cleo is created, the screen is opened and its first requests are awaited. The tests then
 * press rows and buttons as a user would, or write to `api.db` directly, and expect the open
 * screen to follow. The signed-in people are shared by the tests, so changes to them and faults
 * set through `control` are undone by the test that made them.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { createGroup } from "@/data/services/testSession"
import { Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { pressLong } from "@/testing/fingers"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { initialsOf } from "@/ui/components/Avatar/initialsOf"
import { MemberListScreen } from "./MemberListScreen"

// Each row without a picture shows the initials, so the calls tell which rows were rendered.
vi.mock("@/ui/components/Avatar/initialsOf", { spy: true })

const viewer = signInForAll()
let ben: SignedIn
let cleo: SignedIn
let roomId = ""
beforeAll(async () => {
  // The tests find buttons and titles by their English wording.
  await Localization.setLocale("en")
  ben = await signIn("Ben")
  cleo = await signIn("Cleo")
})
/** The requests that the screen sends when it opens. */
const requests = [vi.spyOn(api, "syncRoom"), vi.spyOn(api, "syncMembers")]
// A new room for each test keeps roles and bans of one test out of the next.
beforeEach(async () => {
  roomId = await createGroup(api, [ben, cleo])
  renderScreen(MemberListScreen, { roomId })
  await expect.element(row("Cleo")).toBeVisible()
  // Otherwise, late replies could undo what the tests store.
  await Promise.all(requests.flatMap(({ mock }) => mock.results.map(({ value }) => value)))
})

const list = page.getByTestId("room_members")
const row = (name: string) => list.getByTestId(name)
const openCard = (name: string) => pressLong(row(name))
/**
 * Looks inside the dialog only, so a button of the same name elsewhere on the screen isn't
 * pressed.
 */
const action = (name: string) => page.getByRole("dialog").getByRole("button", { name })

test("the creator gives a role and bans, and learns when the service refuses", async () => {
  await openCard("Ben")
  await action("Make Admin").click()
  await expect.element(row("Ben")).toHaveTextContent("Admin")

  // Makes the viewer's ban requests fail with this message, which the screen has to show.
  await control("fault", viewer.account!, {
    request: "POST */ban",
    status: 400,
    message: "Not now",
  })
  await openCard("Cleo")
  await action("Ban").click()
  await expect.element(page.getByText("Not now")).toBeVisible()
  await page.getByRole("button", { name: "OK" }).click()
  // The refused ban must leave no trace in the list.
  await expect.element(list).not.toHaveTextContent("Banned")

  await control("clear-faults", viewer.account!)
  await openCard("Cleo")
  await action("Ban").click()
  await expect.element(list).toHaveTextContent("Banned (1)")
  await openCard("Cleo")
  await expect.element(action("Unban")).toBeVisible()
  // For a banned member, unbanning replaces the other changes, so the role actions must be gone.
  await expect.element(action("Make Assistant")).not.toBeInTheDocument()
})

test("while a member is being changed, their row shows it, and their card offers no other change", async () => {
  // Becomes the resolver of `answered`, so the test decides when the request may go on.
  let answer = () => {}
  const answered = new Promise<void>((resolve) => {
    answer = resolve
  })
  // Taken before the spy replaces it, so the held request still reaches the real method, with
  // `api` as its `this`.
  const { changeAdmins } = api
  vi.spyOn(api, "changeAdmins").mockImplementationOnce(async (change) => {
    await answered
    return changeAdmins.call(api, change)
  })
  await openCard("Ben")
  await action("Make Admin").click()
  await expect.element(row("Ben").getByRole("progressbar")).toBeVisible()
  await openCard("Ben")
  // Shows that the card is open, so that the missing ban below can't be explained by a closed
  // card.
  await expect.element(action("Follow")).toBeVisible()
  await expect.element(action("Ban")).not.toBeInTheDocument()
  answer()
  // The card has stayed open since the request was pending, and its actions return without
  // reopening it.
  await expect.element(action("Remove Admin")).toBeVisible()
  await action("Ban").click()
  await expect.element(list).toHaveTextContent("Banned (1)")
  await expect.element(row("Ben").getByRole("progressbar")).not.toBeInTheDocument()
})

test("the actions disappear from an open card as soon as the viewer may not use them", async () => {
  await openCard("Ben")
  await expect.element(action("Ban")).toBeVisible()
  // Makes Ben the creator in the local store alone. The viewer loses the right to manage members
  // while the card is open.
  api.db.save("Room", { id: roomId, creatorId: String(ben.id) })
  await expect.element(action("Ban")).not.toBeInTheDocument()
  // Personal actions don't depend on the viewer's role in the room, so they stay.
  await expect.element(action("1-on-1")).toBeVisible()
})

test("a member can be followed and muted, and a refusal resets the switch", async () => {
  await openCard("Ben")
  await action("Follow").click()
  await expect.element(action("Following")).toBeVisible()

  // The delay leaves time to see the switch turned on before the refusal turns it off again.
  await control("fault", viewer.account!, { request: "PUT */mute/*", status: 400, delay: 300 })
  const muting = page.getByRole("switch")
  await muting.click()
  await expect.element(muting).toBeChecked()
  await expect.element(muting).not.toBeChecked()
  await control("clear-faults", viewer.account!)
})

test("the change of a member renders only their row", async () => {
  // Forgets the rows rendered while the screen opened, so only later renders count.
  vi.mocked(initialsOf).mockClear()
  const rendered = () => new Set(vi.mocked(initialsOf).mock.calls.flat())
  api.db.save("User", { id: String(ben.id), nameAlias: "Benji" })
  await expect.element(row("Benji")).toBeVisible()
  expect(rendered()).toEqual(new Set(["Benji"]))
  await api.changeAdmins({ roomId, ids: [String(cleo.id)], isAdd: true })
  await expect.element(row("Cleo")).toHaveTextContent("Admin")
  // The calls add up since the clearing above, so Benji is still in the set and only Cleo may be
  // new.
  expect(rendered()).toEqual(new Set(["Benji", "Cleo"]))
  // Ben is shared with the other tests, which look for his row by his own name.
  api.db.save("User", { id: String(ben.id), nameAlias: null })
})

test("a search takes the text literally, and a new member appears", async () => {
  const search = page.getByRole("searchbox")
  await userEvent.fill(search, "CLE")
  await expect.element(row("Ben")).not.toBeInTheDocument()
  await expect.element(list).toHaveTextContent("Followers (1)")
  // The quote, the dot and the asterisk stand for themselves, so they match no name.
  await userEvent.fill(search, '".*')
  await expect.element(list).toHaveTextContent("No results")

  await userEvent.clear(search)
  const dora = await signIn("Dora")
  // The changed list of members gives `usePeople` new ids, and it synchronises again while one of
  // them has no stored user.
  api.db.save("Room", {
    id: roomId,
    members: [viewer.account!, ben, cleo, dora].map(({ id }) => String(id)),
  })
  await expect.element(row("Dora")).toBeVisible()
})

test("people can be added to an open room, but not to one that is only previewed", async () => {
  // Replaced so that the press is only recorded and the test stays on this screen.
  const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
  await page.getByTestId("add_button").click()
  const target = { path: "RoomInfo", props: { roomId } }
  expect(navigate).toHaveBeenCalledExactlyOnceWith("MembersAdd", target)
  navigate.mockRestore()
  api.db.save("Room", { id: roomId, isPeeked: true })
  await expect.element(page.getByTestId("add_button")).not.toBeInTheDocument()
})
