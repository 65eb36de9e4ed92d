/*
 * Fills an account with a large, repeatable amount of chat. `addHistory` divides the messages
 * among the rooms, and `addFullRoom` writes each room with one message per hour up to now. The
 * authors are the simulated accounts, so at least one must exist before messages are added.
 */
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

/**
 * Adds rooms of very uneven size: the second has half as many messages as the first, the third a
 * third of them. The oldest message of the first room is `oldest`, if given.
 */
export const addHistory = (
  store: Store,
  account: Account,
  roomCount: number,
  messageCount: number,
  oldest?: string,
): void => {
  const authors = [...store.accounts.values()].filter(({ isSimulated }) => isSimulated)
  const shares = Array.from({ length: roomCount }, (_, index) => 1 / (index + 1))
  const whole = shares.reduce((sum, share) => sum + share, 0)
  const sizes = shares.map((share) => Math.floor((messageCount * share) / whole))
  // Rounding down loses a few messages, and the first room gets them so that the total is exact.
  // For 10 messages in 3 rooms the sizes are 5, 2 and 1; the rest of 2 makes the first room 7.
  const rest = messageCount - sizes.reduce((sum, size) => sum + size, 0)
  for (const [index, size] of sizes.entries()) {
    const isFirst = index === 0
    const room = { name: `Room ${index + 1}`, size: isFirst ? size + rest : size }
    addFullRoom(store, account, authors, { ...room, oldest: isFirst ? oldest : undefined })
  }
}

const addFullRoom = (
  store: Store,
  account: Account,
  authors: Account[],
  { name, size, oldest }: { name: string; size: number; oldest?: string },
) => {
  const start = Date.now() - size * HOUR
  const members = [account.id, ...authors.map(({ id }) => id)]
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
        content: { message: (index === 0 && oldest) || sentence(index) },
        created: new Date(start + (index + 1) * HOUR).toISOString(),
      }),
    )
  // The messages are an hour apart and the newest is dated now, so the last three are later than
  // this mark.
  account.readUntil.set(topic.id, new Date(Date.now() - 3 * HOUR).toISOString())
}

/** Returns the same text for the same seed, 100 to 600 characters long. */
const sentence = (seed: number) => {
  // Gives 15 to 84 words: seed 1 makes 52, seed 2 makes 19.
  const length = 15 + ((seed * 37) % 70)
  return Array.from(
    { length },
    (_, index) => vocabulary[(seed * 7 + index * (seed % 11) + index) % vocabulary.length],
  ).join(" ")
}
