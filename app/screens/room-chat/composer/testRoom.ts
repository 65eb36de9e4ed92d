import { beforeAll, beforeEach } from "vitest"
import { api, signInForAll } from "@/data/hooks/testSession"
import { Localization, RoomType } from "@/foundation"
import { type SignedIn, signIn } from "@/testing/localService"

/** For browser tests: creates a new room for each test, with the viewer Ann and with Ben Weber. */
export const openRooms = () => {
  const viewer = signInForAll()
  const room = {
    viewer,
    ben: undefined as unknown as SignedIn,
    roomId: "",
    /** Id of the topic that every room starts with. */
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

/** Reads the stored messages of the room without drafts, oldest first. */
export const messagesOf = (roomId: string) =>
  api.db
    .getCollection("Message")
    .filtered(
      'roomId == $0 AND state != "DRAFT" AND (type == "TEXT" OR type == "ATTACHMENT" OR type == "VOICE") SORT(created ASC)',
      roomId,
    )
