/*
 * Builds a demonstration room from a script, together with the plan, products and appointment that
 * its messages show. The room and its topics come first, then the wares, because the messages need
 * their ids. The messages are then added in script order, and each named one is remembered so that
 * later ones can quote it or use its uuid. Times are counted back from the present, and at the end
 * the members have read everything.
 */
import {
  AppointmentRepeatType,
  AppointmentState,
  AppointmentStatus,
  Currency,
  MessageType,
  PaymentRule,
  ProductState,
  ProductType,
  RoomType,
  SubscriptionIntervalType,
  TopicName,
} from "../../app/foundation/constants/enums.ts"
import { newMessage } from "../actions/notices.ts"
import { addRoom } from "../actions/rooms.ts"
import { STORED_ORIGIN } from "../http/exchange.ts"
import type { Message, Room, Topic } from "../store/records.ts"
import type { Store } from "../store/store.ts"
import { type About, EVERY_KIND, type Kind } from "./everyKind.ts"
import {
  addReactions,
  addressOf,
  attachPictures,
  type Cast,
  slug,
  writeText,
} from "./references.ts"

const MINUTE = 60_000
const PAUSE = 31 * MINUTE
const LAST_HOURS_AGO = 62

/** Turns the script of `everyKind.ts` into a room. */
export const addEveryKind = (store: Store, cast: Cast): Room => {
  const { name, description, members, topics: topicNames, messages } = EVERY_KIND
  // The script ends in the past. With 3 messages, the first is 62 hours and 93 minutes old, and
  // the last, at index 2, is 62 hours and 31 minutes old.
  const first = Date.now() - LAST_HOURS_AGO * 60 * MINUTE - messages.length * PAUSE
  const timeOf = (index: number) => new Date(first + index * PAUSE).toISOString()
  const maya = cast("Maya").id
  // The general topic is first in the list, and the code below uses `topics[0]` as the default
  // topic.
  const { room, topics } = addRoom(
    store,
    {
      type: RoomType.GROUP,
      name,
      description,
      avatar: addressOf("pictures", slug(name), "png"),
      creatorId: maya,
      members: members.map((member) => cast(member).id),
      created: timeOf(0),
      isOpen: false,
      paymentRule: PaymentRule.SUBSCRIPTION,
      paidLikesOn: true,
      hasActiveSubscriptionPlan: true,
    },
    [TopicName.GENERAL, ...topicNames],
  )
  addPlan(store, room)

  // Filled while the messages are added, so a name resolves only for messages further down in the
  // script.
  const named = new Map<string, Message>()
  const about: About = {
    idOf: (firstName) => String(cast(firstName).id),
    details: `${STORED_ORIGIN}/pages/earnings`,
    voice: addressOf("voices", "kettle", "wav"),
    blurred: addressOf("pictures", "blurred-bay", "png"),
    room: { roomId: room.id, topicId: topics[0]!.id },
    // Looks into the map when it is called, not now, when the map is still empty. An unknown name
    // doesn't throw.
    uuidOf: (name) => named.get(name)?.uuid ?? "",
    ...addWares(store, room, topics[0]!, cast),
  }
  for (const [index, kind] of messages.entries()) {
    // A topic name that doesn't match falls back to the first topic without an error.
    const topic = topics.find((one) => one.name === kind.topic) ?? topics[0]!
    const message = addKind(store, { kind, topic, created: timeOf(index) }, about, named, cast)
    // Registered after the message has been stored, since quotes need its id and uuid.
    if (kind.name) named.set(kind.name, message)
  }
  // Marks every topic as read up to the present, which is later than any scripted message.
  for (const { id } of topics)
    for (const member of members) cast(member).readUntil.set(id, new Date().toISOString())
  return room
}

type Place = { kind: Kind; topic: Topic; created: string }

const addKind = (
  store: Store,
  { kind, topic, created }: Place,
  about: About,
  named: ReadonlyMap<string, Message>,
  cast: Cast,
): Message => {
  // `name` and `topic` belong to the script. They are taken out here so that `fields` holds only
  // properties of a message, such as `state` or `viewCost`.
  const {
    by,
    type,
    text = "",
    pictures,
    reactions,
    content,
    name: _,
    original,
    topic: __,
    ...fields
  } = kind
  const written = writeText(text, cast)
  // When the original hasn't been added yet, this is undefined and the message is stored without a
  // quote.
  const source = named.get(original ?? "")
  // In `content`, later spreads win: what the script's `content` returns is laid over the written
  // text, so a paid message keeps its `message` and gains a `preview`. Absent pictures or
  // originals add no key at all.
  const message = store.addMessage(
    newMessage({
      creatorId: cast(by).id,
      roomId: topic.roomId,
      topicId: topic.id,
      type: type ?? (pictures ? MessageType.ATTACHMENT : MessageType.TEXT),
      created,
      mentions: written.mentions,
      ...fields,
      content: {
        ...written.content,
        ...content?.(about),
        ...(pictures && { attachments: attachPictures(pictures, created) }),
        ...(source && { original: placeOf(source) }),
      },
    }),
  )
  if (reactions) addReactions(store, message, reactions, cast)
  return message
}

/**
 * A quote holds just what is needed to find the original, not a copy of its text.
 */
const placeOf = ({ id, uuid, roomId, topicId }: Message) => ({ id, uuid, roomId, topicId })

/**
 * The plan and its product share one id. The price of 12 for 3 months is repeated as literals in
 * the notices of `everyKind.ts`, so change them together.
 */
const addPlan = (store: Store, room: Room) => {
  const id = store.nextId()
  const product = { id, roomId: room.id, name: "Front row", description: "Everything, first." }
  store.commerce.plans.set(id, {
    id,
    roomId: room.id,
    isActive: true,
    months: 3,
    terms: {
      price: 12,
      currency: Currency.USD,
      interval: SubscriptionIntervalType.MONTH,
      intervalCount: 3,
      product,
    },
  })
}

/** Creates the product, the red envelope and the appointment that the room's messages refer to. */
const addWares = (store: Store, room: Room, topic: Topic, cast: Cast) => {
  const { product, envelope, appointment } = EVERY_KIND
  const { created } = room
  // What both products have in common. Each adds its own id, type and attachments after the
  // spread.
  const offered = {
    created,
    modified: created,
    roomId: room.id,
    ownerId: room.creatorId,
    state: ProductState.AVAILABLE,
    currency: Currency.USD,
    shares: [],
  }
  // Drawn before the records are built, because the invite inside the appointment refers to the
  // appointment's id.
  const [productId, envelopeId, appointmentId] = [store.nextId(), store.nextId(), store.nextId()]
  // The script lists pictures by name, while the stored product has attachments, so the names must
  // not reach the record.
  const { pictures, ...sold } = product
  // The second picture is the main one, here "breakwater-frame", although it isn't first in order.
  const attachments = attachPictures(pictures, created).map((picture, index) => ({
    ...picture,
    id: store.nextId(),
    isMain: index === 1,
  }))
  const { commerce } = store
  commerce.products.set(productId, {
    ...offered,
    ...sold,
    id: productId,
    type: ProductType.E_COMMERCE,
    attachments,
  })
  // An envelope is stored among the products and differs by its type, so messages refer to it by a
  // product id.
  commerce.products.set(envelopeId, {
    ...offered,
    ...envelope,
    id: envelopeId,
    type: ProductType.RED_ENVELOPE,
    attachments: [],
  })
  // Samuel isn't a member of the room, but the cast must know him. It must also have an account
  // for "You".
  const [doctor, patient] = [cast("Samuel"), cast("You")]
  // Unlike the messages, the appointment lies ahead: when built at 09:00 UTC, it begins at 11:00
  // UTC the next day and ends at 11:30.
  const begins = new Date(Date.now() + 26 * 60 * MINUTE)
  commerce.appointments.set(appointmentId, {
    ...appointment,
    id: appointmentId,
    created,
    modified: created,
    creatorId: doctor.id,
    ownerId: doctor.id,
    roomId: room.id,
    topicId: topic.id,
    appointmentDate: begins.toISOString(),
    since: begins.toISOString(),
    till: new Date(begins.getTime() + 30 * MINUTE).toISOString(),
    state: AppointmentState.NEW,
    currency: Currency.USD,
    isPatientFee: false,
    repeatType: AppointmentRepeatType.ONCE,
    invites: [
      {
        id: store.nextId(),
        appointmentId,
        invitedUserId: patient.id,
        response: AppointmentStatus.PENDING,
      },
    ],
  })
  return { productId, envelopeId, appointmentId }
}
