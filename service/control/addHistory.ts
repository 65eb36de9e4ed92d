import { MessageType, RoomType } from "../../app/foundation/constants/enums.ts"
import { newMessage } from "../actions/notices.ts"
import { addRoom } from "../actions/rooms.ts"
import type { Account } from "../store/records.ts"
import type { Store } from "../store/store.ts"

const WORDS =
  "light street coffee morning bread harbour window garden summer train market letter paper river " +
  "winter story camera evening island kitchen mountain music colour question answer friend"
const vocabulary = WORDS.split(" ")
const HOUR = 3_600_000

/** Rooms of very uneven size: each takes a fifteenth of the messages that are left. */
export const addHistory = (
  store: Store,
  account: Account,
  roomCount: number,
  messageCount: number,
): void => {
  const people = [...store.accounts.values()].filter(({ isPlayed }) => isPlayed)
  const authors = people.length > 0 ? people : [account]
  let left = messageCount
  for (let index = 0; index < roomCount; index += 1) {
    const size = Math.max(Math.ceil(left / Math.min(15, roomCount - index)), 0)
    left -= size
    addFullRoom(store, account, authors, `Room ${index + 1}`, size)
  }
}

const addFullRoom = (
  store: Store,
  account: Account,
  authors: Account[],
  name: string,
  size: number,
) => {
  const start = Date.now() - size * HOUR
  const members = [account.id, ...authors.map(({ id }) => id).filter((id) => id !== account.id)]
  const created = new Date(start).toISOString()
  const fields = { type: RoomType.GROUP, name, creatorId: account.id, members, created }
  const { room, topic } = addRoom(store, fields)
  for (let index = 0; index < size; index += 1)
    store.addMessage(
      newMessage({
        creatorId: authors[index % authors.length]!.id,
        roomId: room.id,
        topicId: topic.id,
        type: MessageType.TEXT,
        content: { message: sentence(index) },
        created: new Date(start + (index + 1) * HOUR).toISOString(),
      }),
    )
  account.readUntil.set(topic.id, new Date(Date.now() - 3 * HOUR).toISOString())
}

/** The same for the same number, 100 to 600 characters long. */
const sentence = (seed: number) => {
  const length = 15 + ((seed * 37) % 70)
  return Array.from(
    { length },
    (_, index) => vocabulary[(seed * 7 + index * (seed % 11) + index) % vocabulary.length],
  ).join(" ")
}
