/** Generates the same sequence of numbers on every run. */
const random = (() => {
  // Must not be 0, because the sequence would then stay at 0.
  let state = 1
  return () => {
    // The product stays below about 1.04e14, which a number holds exactly. The results lie between
    // 0 and 1 and reach neither, so an index made from them stays in range.
    state = (state * 48271) % 2147483647
    return state / 2147483647
  }
})()

/**
 * Each call advances the shared sequence, so adding or reordering calls changes all data generated
 * afterwards.
 */
const pick = <T>(items: readonly T[]): T => items[Math.floor(random() * items.length)]!

const digits = (length: number) => Array.from({ length }, () => Math.floor(random() * 10)).join("")

/**
 * Has the groups and the version digit of a version 4 UUID, but contains only decimal digits.
 */
const newUuid = () => `${digits(8)}-${digits(4)}-4${digits(3)}-${digits(4)}-${digits(12)}`

const WORDS =
  "about again alpha always answer before better between bridge channel city coffee creator dinner evening every flower friend garden happy house later letter market meeting message morning music never night offer people photo picture planet price question river room school small station story street summer teacher thank ticket today together tomorrow topic train video water weather window winter world year".split(
    " ",
  )
const CYRILLIC = "привет сегодня вечером встреча город музыка новости спасибо завтра вопрос".split(
  " ",
)

/** 100 to 600 characters. Every twentieth text is Cyrillic or contains an emoji. */
const newText = () => {
  const length = 100 + random() * 500
  // One number decides both cases: below 0.025 the text is Cyrillic, above 0.975 it gets an emoji,
  // which makes 5% together.
  const kind = random()
  const words = kind < 0.025 ? CYRILLIC : WORDS
  let text = kind > 0.975 ? "👋 " : ""
  while (text.length < length) text += `${pick(words)} `
  // The loop overshoots, so the text is cut and may end within a word.
  return text.slice(0, length)
}

export type MessageValues = ReturnType<typeof newMessage>
type Place = { roomId: string; topicId: string }

const newMessage = ({ roomId, topicId }: Place, creatorId: string, minute: number) => {
  // The `id` below is the end of it without the hyphen: 4 and 12 digits, 16 in total.
  const uuid = newUuid()
  const created = new Date(1_600_000_000_000 + minute * 60_000).toISOString()
  return {
    id: uuid.slice(-17).replace("-", ""),
    uuid,
    created,
    modified: created,
    _content: JSON.stringify({ message: newText() }),
    state: "RECEIVED",
    type: "TEXT",
    creatorId,
    roomId,
    topicId,
    mentions: [] as string[],
    read: random() > 0.02,
    commentsEnabled: true,
    paymentRule: "FREE",
  }
}

/** Creates a community in which few rooms have most of the messages, as in reality. */
export const createCommunity = (messageCount: number) => {
  const users = Array.from({ length: 5000 }, (_, index) => ({
    id: newUuid(),
    name: `${pick(WORDS)} ${pick(WORDS)} ${index}`,
    created: "2020-01-01T00:00:00.000Z",
  }))
  const rooms = Array.from({ length: 1000 }, (_, index) => {
    const topics = Array.from({ length: 1 + Math.floor(random() * 5) }, newUuid)
    return { id: newUuid(), name: `${pick(WORDS)} ${index}`, topics }
  })
  const messages = Array.from({ length: messageCount }, (_, minute) => {
    // The cube favours low indexes: 0.5 becomes 0.125 and picks room 125 of 1000, so about half of
    // the messages fall into the first 125 rooms.
    const room = rooms[Math.floor(rooms.length * random() ** 3)]!
    // The index serves as the minute, so the messages are in order of creation. `createMessage`
    // starts at minute 1,000,000, so its messages are newer only if `messageCount` doesn't exceed
    // that.
    return newMessage({ roomId: room.id, topicId: pick(room.topics) }, pick(users).id, minute)
  })
  return { users, rooms, messages }
}

/** Creates a message that is newer than all others. */
export const createMessage = (place: Place) => ({
  ...newMessage(place, "00000000-0000-4000-0000-000000000000", 1_000_000 + random() * 1000),
  read: false,
})
