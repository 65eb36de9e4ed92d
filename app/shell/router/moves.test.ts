import { expect, test } from "vitest"
import * as moves from "./moves"

const open = (...names: string[]): moves.Screens =>
  names.map((name) => ({ name, key: `${name}-1` }))
const names = (screens: moves.Screens) => screens.map(({ name }) => name).join(" ")

test.each([
  ["a new screen opens on top", "General RoomChat", "RoomInfo", "General RoomChat RoomInfo"],
  ["an open screen is reopened", "General RoomChat RoomInfo Edit", "RoomChat", "General RoomChat"],
  ["the home screen closes all others", "General RoomChat MediaViewer", "General", "General"],
  [
    "opening a screen closes the dialogs",
    "General RoomAdd MembersAdd",
    "RoomChat",
    "General RoomAdd RoomChat",
  ],
  [
    "a profile opens above the list from which the user has chosen it",
    "General RoomInfo MonetizationRoom DonorList",
    "MemberProfile",
    "General RoomInfo MonetizationRoom DonorList MemberProfile",
  ],
  ["a link adds the home screen below", "AppLoading", "RoomChat", "General RoomChat"],
  ["signing in", "AuthGreeting", "AuthMethod", "AuthGreeting AuthMethod"],
  [
    "changing the language before signing in",
    "AuthGreeting",
    "SettingsLanguage",
    "AuthGreeting SettingsLanguage",
  ],
  [
    "no way back to the sign-in",
    "AuthGreeting AuthCongratulation",
    "SettingsViewerProfile",
    "SettingsViewerProfile",
  ],
  ["no way back to entering the name", "SettingsViewerProfile", "Onboarding", "General Onboarding"],
])("%s", (_, before, name, after) => {
  expect(names(moves.navigate(open(...before.split(" ")), name))).toBe(after)
})

test("a reopened screen keeps its state but not its parameters, and the home screen keeps both", () => {
  const before = moves.setParameters(open("General", "RoomChat"), { roomId: "1", messageUuid: "2" })
  expect(moves.navigate(before, "RoomChat", { roomId: "1" }).at(-1)).toEqual({
    name: "RoomChat",
    key: "RoomChat-1",
    params: { roomId: "1" },
  })
  const home = moves.setParameters(open("General"), { selectedCategories: [] })
  expect(moves.navigate(home, "General", { routeKey: "Rooms" })[0]?.params).toEqual({
    selectedCategories: [],
    routeKey: "Rooms",
  })
})

test("another user's profile opens on top, and one that is already open is reopened", () => {
  const own = moves.navigate(open("General"), "MemberProfile", { id: "1" })
  const other = moves.navigate(moves.navigate(own, "People"), "MemberProfile", { id: "2" })
  expect(names(other)).toBe("General MemberProfile People MemberProfile")
  expect(moves.navigate(other, "MemberProfile", { id: "1" })).toEqual(own)
})

test("a key distinguishes several screens of one route", () => {
  const named = (id: string) => ({ commentId: id })
  const before = open("General", "RoomChatWithMessage")
  const first = moves.navigate(before, "RoomChatWithMessage", named("1"), "Comments")
  expect(first).toHaveLength(3)
  const second = moves.navigate(first, "RoomChatWithMessage", named("2"), "Comments")
  expect(second).toHaveLength(3)
  expect(second.at(-1)).toEqual({ ...first.at(-1), params: named("2") })
  expect(moves.navigate(second, "RoomChatWithMessage")).toHaveLength(2)
})

test("replacing a screen through the loader opens a new screen", () => {
  const before = open("General", "RoomChat")
  const after = moves.replace(moves.replace(before, "AppLoading"), "RoomChat")
  expect(names(after)).toBe("General RoomChat")
  expect(after.at(-1)?.key).toBeUndefined()
  expect(names(moves.replace(open("General", "Onboarding"), "General"))).toBe("General")
})

test("goes back by one or more screens", () => {
  const before = open("General", "RoomTopics", "RoomInfo", "RoomChat")
  expect(names(moves.pop(before, 2))).toBe("General RoomTopics")
  expect(names(moves.pop(before, 9))).toBe("General")
  expect(names(moves.skipMiddle(before))).toBe("General RoomChat")
  expect(names(moves.reset("Auth"))).toBe("AuthGreeting")
})
