/*
 * Renders the screen for choosing people on its own and checks whom it offers and what it hands to
 * the caller. Navigation is replaced by a mock, so the recorded calls show the result without
 * another screen being opened. Four users and the contact Dan are stored once and shared by the
 * tests.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { Localization, RoomType, UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { signIn } from "@/testing/localService"
import { renderScreen } from "@/testing/renderScreen"
import { MembersAddScreen } from "./MembersAddScreen"

signInForAll()
const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
/**
 * Has no account, so he is listed as a contact and passed on by his addresses.
 */
const dan = { id: "dan", name: "Dan", phones: ["+358409999999"], emails: ["dan@x.y"] }
/** The ids of the stored users. */
const ids: Record<string, string> = {}
beforeAll(async () => {
  await Localization.setLocale("en")
  api.db.save("Contact", dan)
  const users = await Promise.all(["Ben", "Cleo", "Ida", "Ruth"].map((name) => signIn(name)))
  for (const { name, id } of users) ids[name] = String(id)
  // The screen lists stored users, and this request brings the four into the client's store.
  await api.getUsersByRecipient({ recipients: users.map(({ phone }) => phone) })
})
// `void` is needed because `mockClear` returns the mock, and Vitest would call a function returned
// from this hook as a cleanup.
beforeEach(() => void navigate.mockClear())

/**
 * `props` has a default because the screen reads fields from it without checking that it exists.
 */
const open = (params: object = {}) => renderScreen(MembersAddScreen, { props: {}, ...params })
const list = page.getByTestId("your_contacts_list")
const person = (name: string) => list.getByTestId(name)
const button = (name: string) => page.getByRole("button", { name, exact: true })

test("users and contacts are chosen, and passed on with the parameters of the caller", async () => {
  open({ path: "RoomInfo", props: { roomId: "7", customActionTitle: "Invite" } })
  await expect.element(button("Skip")).toBeVisible()
  await person("Ben").click()
  await person("Dan").click()
  await button("Invite").click()
  // E-mail addresses come first, in the order in which `CandidateRow` joins them.
  const recipients = [...dan.emails, ...dan.phones]
  const users = [ids.Ben, ...recipients]
  // `customActionTitle` is missing here on purpose: it was meant for the button and isn't passed
  // on.
  const props = { roomId: "7" }
  expect(navigate.mock.calls).toEqual([
    ["RoomInfo", expect.objectContaining({ ...props, users, recipients, props })],
  ])
})

test("a handler is called once, and again only after an error", async () => {
  // Replaced by the `reject` of the latest call, so the handler stays pending until the test lets
  // it fail.
  let fail = (_: Error) => {}
  const handler = vi.fn(() => new Promise((_, reject) => (fail = reject)))
  open({ handler, multiple: false })
  await expect.element(button("Continue")).toBeDisabled()
  await person("Ben").click()
  // Without `multiple`, this replaces Ben, which is why only Cleo is expected below.
  await person("Cleo").click()
  // Clicks the element directly, since a locator's click could wait for the button to be enabled
  // and the two presses would no longer follow each other at once.
  const press = () => (button("Continue").element() as HTMLElement).click()
  press()
  press()
  await expect.poll(() => handler.mock.calls.length).toBe(1)
  expect(handler).toHaveBeenCalledExactlyOnceWith({ users: [ids.Cleo], props: {} }, [
    expect.objectContaining({ visibleAs: "Cleo" }),
  ])
  fail(new Error("Not now"))
  await expect.element(page.getByText("Not now")).toBeVisible()
  await page.getByRole("button", { name: "OK" }).click()
  press()
  await expect.poll(() => handler.mock.calls.length).toBe(2)
})

test("members, invited and excluded people are not offered", async () => {
  const room = { type: RoomType.GROUP, name: "Weekend", contacts: [ids.Ben!] }
  const { data } = await api.http.createRoom(room)
  await api.syncRooms()
  await api.inviteUsers({ roomId: data.id, contacts: dan.phones })
  // Each absent person has a different reason: Ida her type, Ben his membership, Dan his
  // invitation and Cleo `excludeUsers`.
  api.db.save("User", { id: ids.Ida!, type: UserType.ADMIN })
  open({ path: "RoomInfo", props: { roomId: data.id }, excludeUsers: [ids.Cleo] })
  // Ruth proves that the list is filled. Dan's absence is awaited because the invitations arrive
  // with a separate request.
  await expect.element(person("Ruth")).toBeVisible()
  await expect.element(person("Dan")).not.toBeInTheDocument()
  for (const name of ["Ben", "Cleo", "Ida"]) expect(person(name).query()).toBeNull()
})

test("somebody whose phone number was only typed isn't added", async () => {
  open({ path: "RoomInfo" })
  await person("Ben").click()
  // The number becomes a row, but the row is never pressed, so only Ben may be in the result.
  await userEvent.fill(page.getByRole("searchbox"), "+358 40 1234567")
  await expect.element(person("+358401234567")).toBeVisible()
  await button("Continue").click()
  await expect.poll(() => navigate.mock.lastCall?.[1]).toMatchObject({ users: [ids.Ben] })
})

test("a phone number finds its user, or can be invited itself", async () => {
  // Signs in after the shared users were fetched, so the client has to find her by her number.
  const eve = await signIn("Eve")
  open({ path: "RoomInfo" })
  const search = page.getByRole("searchbox")
  await userEvent.fill(search, eve.phone)
  await person("Eve").click()
  await userEvent.fill(search, "+358 40 1234567")
  await person("+358401234567").click()
  await button("Continue").click()
  expect(navigate).toHaveBeenCalledExactlyOnceWith(
    "RoomInfo",
    expect.objectContaining({
      users: [String(eve.id), "+358401234567"],
      recipients: ["+358401234567"],
    }),
  )
})
