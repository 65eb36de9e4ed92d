/*
 * Plays the scripts into the store, so that a fresh service already has people, rooms and
 * conversations. `settleCommunity` has to run before the first `welcome`, because the cast of a
 * newcomer's rooms consists of the accounts it creates. Both hand their scripts to `playScript`,
 * which works out the times, creates the room, adds the lines in order and sets the read marks
 * last. A cast, the function from a first name to an account, is passed down through every step.
 */
import { MessageType, PaymentRule, TopicType } from "../../app/foundation/constants/enums.ts"
import { newMessage } from "../actions/notices.ts"
import { addRoom } from "../actions/rooms.ts"
import { newTopic } from "../actions/topics.ts"
import { addUser, follow } from "../store/accounts.ts"
import type { Account, Message, Room, Topic } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"
import { addEveryKind } from "./addEveryKind.ts"
import {
  addReactions,
  addressOf,
  attachPictures,
  type Cast,
  castOf,
  firstNameOf,
  slug,
  writeText,
} from "./references.ts"
import {
  FIRST_ROOMS,
  FOLLOWERS,
  INVITATION,
  type Line,
  PEOPLE,
  type RoomScript,
  SHARED_ROOMS,
} from "./script.ts"

/** Turns the scripts in this folder into people, rooms and messages. */

/** Runs once at the start: creates the simulated people and the rooms that all accounts share. */
export const settleCommunity = (store: Store): void => {
  for (const { name, phone, about } of PEOPLE) {
    const account = addUser(store, phone)
    const avatar = addressOf("pictures", `person-${firstNameOf(name)}`, "png")
    Object.assign(account.profile, { name, about, avatar })
    account.isSimulated = true
  }
  for (const [index, script] of SHARED_ROOMS.entries()) {
    const { room } = playScript(store, script, castOf(store))
    room.isPublic = true
    room.discoveryPosition = index + 1
  }
}

/** Creates a new account's own rooms, so that users don't affect each other's. */
export const welcome = (store: Store, newcomer: Account): void => {
  const cast = castOf(store, newcomer)
  for (const script of FIRST_ROOMS) playScript(store, script, cast)
  addEveryKind(store, cast)
  for (const name of FOLLOWERS) follow(cast(name), newcomer)
  // The newcomer isn't among the members of this room. The invitation links the two, and it names
  // its recipient by `authOrigin`, not by account id.
  const { room } = playScript(store, INVITATION.room, cast)
  const id = store.nextId()
  store.invitations.set(id, {
    id,
    created: now(),
    senderId: cast(INVITATION.by).id,
    recipient: newcomer.authOrigin,
    roomId: room.id,
  })
}

const MINUTE = 60_000
/** Minutes between consecutive lines, repeated: a real chat has bursts and pauses. */
const PAUSES = [2, 1, 4, 190, 3, 1, 47, 2, 8, 610, 5, 2]

const playScript = (store: Store, script: RoomScript, cast: Cast): { room: Room } => {
  // What remains in `settings` is spread into the new room, so anything that isn't a room field
  // must be named here.
  const { members, topics: topicNames, hoursAgo, unread = 0, lines, ...settings } = script
  const times = timesOf(lines.length, Date.now() - hoursAgo * 60 * MINUTE)
  const ids = members.map((name) => cast(name).id)
  const { room, topics } = addRoom(
    store,
    {
      ...settings,
      avatar: script.name && addressOf("pictures", slug(script.name), "png"),
      creatorId: ids[0]!,
      members: ids,
      ...(members.length === 2 && !script.name && { admins: ids }),
      created: new Date(times[0]! - MINUTE).toISOString(),
    },
    topicNames,
  )
  for (const [index, line] of lines.entries()) {
    const topic = topics.find(({ name }) => name === line[2]?.topic) ?? topics[0]!
    addLine(store, room, topic, line, new Date(times[index]!).toISOString(), cast)
  }
  // If all lines are unread, or there are none, the index is -1 and `?? 0` puts the mark at 1970,
  // before every line.
  const readUntil = new Date(times[lines.length - unread - 1] ?? 0).toISOString()
  // Asks the store again after the lines are added, because `addComments` may have created threads
  // since `addRoom` returned its topics. Simulated members have read everything.
  for (const { id } of store.topicsOf(room.id))
    for (const name of members) cast(name).readUntil.set(id, name === "You" ? readUntil : now())
  return { room }
}

/** A time for each line, oldest first; at least one, because an empty room is created too. */
const timesOf = (count: number, last: number) => {
  const times = [last]
  // Works backwards from the newest line and starts at the second pause, as `times` already holds
  // one entry. Three lines are dated 5 minutes, 1 minute and 0 minutes before `last`.
  while (times.length < count)
    times.unshift(times[0]! - PAUSES[times.length % PAUSES.length]! * MINUTE)
  return times
}

const addLine = (
  store: Store,
  room: Room,
  topic: Topic,
  [author, text, extras = {}]: Line,
  created: string,
  cast: Cast,
) => {
  const { pictures = [], voice, reactions, comments = [], price, preview } = extras
  const isPicture = pictures.length > 0
  // A voice takes precedence over pictures in the type, and a line with neither is plain text.
  const message = store.addMessage(
    newMessage({
      creatorId: cast(author).id,
      roomId: room.id,
      topicId: topic.id,
      created,
      type: voice ? MessageType.VOICE : isPicture ? MessageType.ATTACHMENT : MessageType.TEXT,
      ...(price && { paymentRule: PaymentRule.PAID, viewCost: price }),
      ...writeText(text, cast),
    }),
  )
  if (voice) message.content.url = addressOf("voices", voice, "wav")
  if (preview) message.content.preview = preview
  if (isPicture) message.content.attachments = attachPictures(pictures, created)
  if (reactions) addReactions(store, message, reactions, cast)
  if (comments.length > 0) addComments(store, room, message, comments, cast)
}

const addComments = (
  store: Store,
  room: Room,
  { uuid, creatorId, created }: Message,
  comments: [author: string, text: string][],
  cast: Cast,
) => {
  // The thread belongs to the author of the post and has the same date, so it is older than its
  // first comment.
  const thread = store.addTopic(
    newTopic(store, room, creatorId, "Comments", {
      type: TopicType.Comment,
      pinnedMessage: uuid,
      created,
    }),
  )
  for (const [index, [author, text]] of comments.entries())
    store.addMessage(
      newMessage({
        creatorId: cast(author).id,
        roomId: room.id,
        topicId: thread.id,
        type: MessageType.TEXT,
        isComment: true,
        created: new Date(Date.parse(created) + (index + 1) * 7_000).toISOString(),
        ...writeText(text, cast),
      }),
    )
}
