/*
 * Pins the rules for how the list of open screens changes, without rendering anything. Each
 * function takes the list from bottom to top and returns the next one, so calls can be nested to
 * play through a sequence. The tests compare names for the order of the screens, and keys and
 * parameters where it matters whether a screen was reused or opened anew.
 */
import { expect, test } from "vitest"
import * as moves from "./moves"

/**
 * Gives each screen a predictable key, so a reused screen can be told from a new one. Names must
 * differ within a call, or two screens would share a key.
 */
const open = (...names: string[]): moves.Screens =>
  names.map((name) => ({ name, key: `${name}-1` }))
const names = (screens: moves.Screens) => screens.map(({ name }) => name).join(" ")

// Each row holds the screens before, the target and the screens after. The home screen is added
// below a target opened from a link, but not below the sign-in screens.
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
  [
    "a screen that opens while another is prepared replaces the loader",
    "General RoomAdd AppLoading",
    "HelpAndInformation",
    "General RoomAdd HelpAndInformation",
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

// `messageUuid` has to disappear, or the reopened room would still point to the old message. The
// home screen merges instead: `selectedCategories` survives when `routeKey` is added.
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

test("another record opens on top, and one that is already open is reopened", () => {
  const first = moves.navigate(open("General"), "RoomMemberList", { roomId: "1" })
  const second = moves.navigate(moves.navigate(first, "People"), "RoomMemberList", { roomId: "2" })
  expect(names(second)).toBe("General RoomMemberList People RoomMemberList")
  // Going back to room 1 closes both screens above its list, "People" and the list of room 2.
  expect(moves.navigate(second, "RoomMemberList", { roomId: "1" })).toEqual(first)
})

test("a key distinguishes several screens of one route, each for another record", () => {
  const showComments = (before: moves.Screens, roomId: string, commentId: string) =>
    moves.navigate(before, "RoomChatWithMessage", { roomId, commentId }, { key: "Comments" })
  const before = moves.navigate(open("General"), "RoomChatWithMessage", { roomId: "1" })
  const first = showComments(before, "1", "a")
  expect(first).toHaveLength(3)
  // Same key and same room: the open comments are reused and only `commentId` changes from "a" to
  // "b".
  const second = showComments(first, "1", "b")
  expect(second).toEqual([...before, { ...first.at(-1), params: { roomId: "1", commentId: "b" } }])
  const third = showComments(second, "2", "c")
  // The key is "Comments" again, but room 2 is another record, so a fourth screen with its own key
  // is expected.
  expect(new Set(third.map(({ key }) => key)).size).toBe(4)
  expect(moves.navigate(third, "RoomChatWithMessage", { roomId: "1" })).toHaveLength(2)
})

test("screens with unsaved work stay open below the next one, with what the user has entered", () => {
  const before = moves.setParameters(open("General", "RoomChat", "RoomAdd"), { name: "Chess" })
  // `kept` counts from the bottom: 3 protects all three screens, including "RoomAdd" on top.
  const move = (name: string, params?: object) => moves.navigate(before, name, params, { kept: 3 })
  expect(names(move("RoomChat"))).toBe("General RoomChat RoomAdd RoomChat")
  // The target is itself a kept screen, so its parameters are merged and "Chess" isn't lost.
  expect(move("RoomAdd", { step: "info" }).at(-1)?.params).toEqual({ name: "Chess", step: "info" })
  expect(names(moves.push(open("General", "Edit"), "RoomChat", {}, 2))).toBe(
    "General Edit RoomChat",
  )
  // Nothing may be removed here, so even `replace` adds a fourth screen.
  const { length } = moves.replace(before, "RoomChat", {}, 3)
  expect(length).toBe(4)
  expect(moves.skipMiddle(move("RoomChat"), 3)).toHaveLength(4)
})

test("replacing a screen through the loader opens a new screen", () => {
  const before = open("General", "RoomChat")
  const after = moves.replace(moves.replace(before, "AppLoading"), "RoomChat")
  expect(names(after)).toBe("General RoomChat")
  // Without a key, the room counts as a new screen and doesn't take over the state of
  // "RoomChat-1".
  expect(after.at(-1)?.key).toBeUndefined()
  expect(names(moves.replace(open("General", "Onboarding"), "General"))).toBe("General")
})

test("goes back by one or more screens", () => {
  const before = open("General", "RoomTopics", "RoomInfo", "RoomChat")
  expect(names(moves.pop(before, 2))).toBe("General RoomTopics")
  // Going back further than possible stops at the first screen, so the list never becomes empty.
  expect(names(moves.pop(before, 9))).toBe("General")
  expect(names(moves.skipMiddle(before))).toBe("General RoomChat")
  expect(names(moves.reset("Auth"))).toBe("AuthGreeting")
})
