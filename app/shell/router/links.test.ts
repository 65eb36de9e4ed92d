/*
 * Checks both directions between links and screens: `findRoute` turns a link into a route with its
 * parameters, and `addressOf` turns the open screens back into one address. The two must fit
 * together, because a reload opens the screen from the address that was shown.
 */
import { expect, test } from "vitest"
import { URI_PREFIX } from "@/foundation"
import { addressOf, findRoute } from "./links"

// Where several patterns fit, the fixed segment wins: "room/7/members" also has the shape of
// "room/7/8", but opens the list.
test.each([
  ["room/7", "RoomChatWithoutTopic", { roomId: "7" }],
  ["room/7/8", "RoomChat", { roomId: "7", topicId: "8" }],
  ["/room/7/8/", "RoomChat", { roomId: "7", topicId: "8" }],
  ["room/7/8/9", "RoomChatWithMessage", { roomId: "7", topicId: "8", messageUuid: "9" }],
  ["room/7/members", "RoomMemberList", { roomId: "7" }],
  ["room/info/7", "RoomInfo", { roomId: "7" }],
  ["room/info/7/8", "RoomTopicInfo", { roomId: "7", topicId: "8" }],
  ["room/members/profile/a%2Fb", "MemberProfile", { id: "a/b" }],
  ["auth/language", "SettingsLanguage", {}],
  ["room/7/forward", "RoomForwardPatient", { patientId: "7" }],
  ["room/onboarding/Main/General", "Onboarding", { tutorial: "Main", redirectRoute: "General" }],
  // Links can't set parameters that only screens may pass.
  ["room/7?inactiveMode=DELETED&linkOpen=x#y", "RoomChatWithoutTopic", { roomId: "7" }],
  ["room/info/7?users=1&recipients=2", "RoomInfo", { roomId: "7" }],
  ["auth/zek/verify?code=5&recipient=6", "AuthVerification", { method: "zek", code: "5" }],
])("%s opens %s", (link, name, params) => {
  expect(findRoute(link)).toEqual({ name, params })
})

// "%E0%A4%A" is cut off, so decoding it throws. "RoomInfo" exists but needs a `roomId`, so it
// can't be the screen to open next.
test.each([
  "",
  "nowhere",
  "room/%E0%A4%A/8",
  "auth/phone/congrats/token",
  "edit",
  "room/media/view",
  "room/onboarding/Main/nowhere",
  "room/onboarding/Main/RoomInfo",
])("%s opens nothing", (link) => expect(findRoute(link)).toBeUndefined())

const home = { name: "General" }
/**
 * The slash in `topicId` must become "%2F", or the address would have one segment too many.
 * `users` isn't text and never reaches the address.
 */
const room = { name: "RoomChat", params: { roomId: "7", topicId: "8/9", users: ["1"] } }
const onTheWay = (linkOpen: string) => ({ name: "SettingsViewerProfile", params: { linkOpen } })

// The topmost screen with an address decides. If none has one, the address is "/", so the token
// never appears in it.
test.each([
  ["the loader, which doesn't change it", [{ name: "AppLoading" }], undefined],
  ["home", [{ ...home, params: { routeKey: "Rooms" } }], "/"],
  ["a room", [home, room], "/room/7/8%2F9"],
  ["a message that was shown", [home, { ...room, name: "RoomChatWithMessage" }], "/room/7/8%2F9"],
  ["a topic chosen later", [home, { ...room, name: "RoomChatWithoutTopic" }], "/room/7/8%2F9"],
  [
    "a screen that can't be restored",
    [home, room, { name: "Edit", params: { request: { value: "DE89" } } }],
    "/room/7/8%2F9",
  ],
  ["a pending link", [onTheWay("https://app.example/room/7/8%2F9?referrer=1")], "/room/7/8%2F9"],
  ["a pending link with the client's scheme", [home, onTheWay(`${URI_PREFIX}room/7`)], "/room/7"],
  ["a pending share", [onTheWay("https://app.example/room/share/W10%3D")], "/room/share/W10%3D"],
  ["an invalid pending link", [onTheWay("nowhere")], "/"],
  [
    "a screen with a token",
    [{ name: "AuthGreeting" }, { name: "AuthCongratulation", params: { token: "secret" } }],
    "/",
  ],
])("address of %s", (_, open, address) => expect(addressOf(open)).toBe(address))
