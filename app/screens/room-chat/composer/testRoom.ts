import { beforeAll, beforeEach, vi } from "vitest"
import { api, signInForAll } from "@/data/hooks/testScreen"
import { Localization, RoomType } from "@/foundation"
import { type SignedIn, signIn } from "@/testing/localService"

/** For browser tests: a new room for each, of the viewer Ann and of Ben Weber. */
export const openRooms = () => {
  const viewer = signInForAll()
  const room = {
    viewer,
    ben: undefined as unknown as SignedIn,
    roomId: "",
    /** The general one. */
    topicId: "",
  }
  beforeAll(async () => {
    await Localization.setLocale("en")
    room.ben = await signIn("Ben Weber")
  })
  beforeEach(async () => {
    const contacts = [String(room.ben.id)]
    const { data } = await api.http.createRoom({ type: RoomType.GROUP, name: "Weekend", contacts })
    room.roomId = data.id
    await api.syncRooms()
    await api.syncUsers({ roomId: data.id })
    room.topicId = api.db.getCollection("Topic").filtered("roomId == $0", data.id)[0]!.id
  })
  return room
}

/** What the database has of the room's messages, drafts apart, oldest first. */
export const messagesOf = (roomId: string) =>
  api.db
    .getCollection("Message")
    .filtered(
      'roomId == $0 AND state != "DRAFT" AND (type == "TEXT" OR type == "ATTACHMENT" OR type == "VOICE") SORT(created ASC)',
      roomId,
    )

/** What goes by the service takes longer while other tests run. */
export const soon = <Result>(check: () => Result) => vi.waitFor(check)
