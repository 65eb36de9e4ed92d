/*
 * Holds the script of a demonstration room as plain data, with the types that describe it.
 * `addEveryKind` reads it from top to bottom and turns each entry into a stored message. Values
 * that exist only once the room is being built, such as ids and addresses, are left to `content`
 * functions, which receive them as `About`. The position of an entry sets its time, and entries
 * can refer only to named ones above them.
 */
import {
  MessageState,
  MessageType,
  PaymentRule,
  RoomType,
  SubscriptionIntervalType,
} from "../../app/foundation/constants/enums.ts"
import type { Content, Message } from "../store/records.ts"

/**
 * A room with a message of every type, so that all can be seen together. The lines are written like
 * those of `script.ts`; notices and receipts of the service set their `content`.
 */
export type Kind = Partial<
  Pick<Message, "state" | "paymentRule" | "viewCost" | "commentsEnabled">
> & {
  /**
   * A first name that the cast knows, or "You" for the newcomer. An unknown name stops the
   * building of the room with an error.
   */
  by: string
  /** When not set, an attachment if there are `pictures`, else a text. */
  type?: MessageType
  /**
   * "@" and a first name become a mention. The text is stored as the content's `message`, whatever
   * the type.
   */
  text?: string
  pictures?: string[]
  /**
   * First names by emoji.
   */
  reactions?: Record<string, string[]>
  /**
   * Called when its message is added. What it returns is merged over the content made from `text`,
   * so a `message` key here would replace the text.
   */
  content?: (about: About) => Content
  /** Lets other messages refer to this one, for instance with `original`. */
  name?: string
  /**
   * The `name` of an entry further up. Otherwise the quote is left out without an error.
   */
  original?: string
  /** The room's first topic when not set. */
  topic?: string
}

/** Records and addresses that the messages refer to. */
export type About = {
  /**
   * Gives the id as a string, though accounts have numeric ids, and throws for a name that the
   * cast doesn't know.
   */
  idOf: (firstName: string) => string
  /** The address of a page with details. */
  details: string
  voice: string
  /**
   * A picture of its own, shown in place of a paid one. It isn't made from the picture that it
   * hides.
   */
  blurred: string
  /**
   * The room and its first topic, whatever topic the message itself is in.
   */
  room: { roomId: number; topicId: number }
  /**
   * Works for named messages above the one that asks, because names are registered one by one
   * while the room is built.
   */
  uuidOf: (name: string) => string
  /**
   * Ids of records that `addWares` stores before the first message is added.
   */
  productId: number
  envelopeId: number
  appointmentId: number
}

const DAY = 86_400_000
/**
 * Counts from the moment of the call. The entries call it inside `content`, so the dates follow
 * the building of the room, not the loading of the module: `inDays(3)` is 72 hours after that.
 */
const inDays = (days: number) => new Date(Date.now() + days * DAY).toISOString()

/**
 * Shared by the room itself and the notices that mention it, so that they agree after a change.
 */
const ROOM = "Every Kind of Message"
/**
 * Spread into the notices about a subscription. It repeats the name and interval that `addPlan`
 * stores, so the two must change together.
 */
const plan = {
  planName: "Front row",
  planInterval: SubscriptionIntervalType.MONTH,
  planIntervalCount: 3,
}

/**
 * The order of `messages` matters in two ways: it sets their times, 31 minutes apart, and lets an
 * entry refer to earlier ones. Moving "question", "darkroom" or "product" below the entries that
 * use them would lose those references.
 */
export const EVERY_KIND: {
  name: string
  description: string
  /**
   * Everybody who writes a message below is listed here. Maya creates the room.
   */
  members: string[]
  /**
   * Topics besides the general one, which `addEveryKind` puts in front.
   */
  topics: string[]
  product: {
    name: string
    description: string
    pictures: string[]
    price: number
    quantity: number
  }
  envelope: { name: string; description: string; price: number; quantity: number }
  appointment: { title: string; details: string; price: number }
  messages: Kind[]
} = {
  name: ROOM,
  description: "One of each. Nothing here is real, but everything looks like it.",
  members: ["Maya", "You", "Jonas", "Priya", "Elif", "Tomás", "Aiko", "Leo", "Support"],
  topics: ["Darkroom"],
  product: {
    name: "Breakwater at Dawn, framed",
    description:
      "Printed by hand on cotton paper, 30 by 40 cm, signed on the back. The frame is oak from a boat that has seen more of the sea than the photograph. Ships flat, with more tape than strictly needed.",
    pictures: ["lighthouse-early", "breakwater-frame", "breakwater-back"],
    price: 48,
    quantity: 5,
  },
  envelope: {
    name: "Thanks for a year of early mornings",
    description: "For the first who open it.",
    price: 20,
    quantity: 4,
  },
  appointment: { title: "Eyes", details: "Please bring your old glasses.", price: 60 },
  messages: [
    { by: "Maya", type: MessageType.ROOM_CREATED },
    { by: "You", type: MessageType.USER_JOINED },
    { by: "Maya", type: MessageType.TOPIC_CREATED, content: () => ({ name: "Darkroom" }) },
    {
      name: "question",
      by: "Maya",
      text: "Does anybody still print their photos? On paper, I mean. @Priya? #Darkroom",
      reactions: { "📷": ["Priya", "Jonas", "You"], "😍": ["Elif"] },
    },
    {
      by: "You",
      text: "Twice a year, and then I wonder why not more often.",
      original: "question",
    },
    {
      name: "darkroom",
      topic: "Darkroom",
      by: "Priya",
      text: "The red light bulb is back. Nobody open the door, please.",
    },
    {
      by: "Jonas",
      text: "The red light bulb is back. Nobody open the door, please.",
      original: "darkroom",
    },
    { by: "You", text: "Then I'll knock. Three times, like a ghost.", state: MessageState.EDITED },
    { by: "Leo", text: "Wrong room, sorry.", state: MessageState.REMOVED },
    {
      by: "Jonas",
      text: "What we do with the data is written here, and it is short: http://service.invalid/pages/privacy. Write to jonas@example.com or call +49 30 901820 if it isn't.",
    },
    {
      by: "Maya",
      text: "Eleven minutes in one place:",
      pictures: ["minute-one", "minute-six", "minute-eleven"],
      reactions: {
        "😍": ["Priya", "Tomás"],
        "🔥": ["Aiko"],
        "👏": ["Elif"],
        "🌅": ["Jonas", "Leo"],
        "😮": ["Leo"],
        "❤️": ["Priya", "You"],
        "🙌": ["Tomás"],
        "☕️": ["Jonas"],
        "🌊": ["Aiko"],
        "✨": ["Elif"],
      },
    },
    { by: "You", pictures: ["my-balcony"] },
    { by: "Elif", type: MessageType.VOICE, content: ({ voice }) => ({ url: voice }) },
    {
      by: "Maya",
      text: "Half a second before the sun comes up, meter the sky right above it, not the sun. Take one stop off. Then wait until the first gull moves: the light follows within a minute. Bring gloves without fingertips.",
      paymentRule: PaymentRule.PAID,
      viewCost: 3,
      // The full text is stored as well, as `message` next to this `preview`. The price is on the
      // message itself, not in the content.
      content: () => ({
        preview: "How I expose a sunrise, step by step, with the one mistake that everybody makes",
      }),
    },
    {
      by: "Maya",
      text: "The list of places that I don't put on the map.",
      paymentRule: PaymentRule.SUBSCRIPTION,
      // There is no `viewCost` here, since the subscription to the room is what counts.
      content: () => ({
        preview: "Nine places where nobody stands in front of you at six in the morning",
      }),
    },
    {
      by: "Maya",
      pictures: ["secret-bay"],
      paymentRule: PaymentRule.PAID,
      viewCost: 4.5,
      // Without a type or text, the pictures make this an attachment. The content then holds both
      // the real attachments and the blurred address.
      content: ({ blurred }) => ({ blurUrl: blurred }),
    },
    {
      name: "product",
      by: "Maya",
      type: MessageType.SHOP_PRODUCT,
      // Only the id is stored, so name, price and pictures come from the product's record. The
      // entry is named because the order further down refers to this message.
      content: ({ productId }) => ({ productId }),
    },
    {
      by: "Maya",
      type: MessageType.SHOP_PRODUCT,
      // The envelope is kept among the products, so its id goes into the same key as that of a
      // product.
      content: ({ envelopeId }) => ({ productId: envelopeId }),
    },
    {
      by: "Support",
      type: MessageType.PRODUCT_CHANGED,
      text: "Your product was changed by @Jonas: the frame is oak now.",
    },
    {
      by: "Maya",
      type: MessageType.PAYABLE_CONTENT,
      text: "The film of the walk is ready. Whoever chips in for the music gets it first.",
    },
    {
      by: "Tomás",
      type: MessageType.TOPIC_NOTIFICATION,
      text: "New in #Darkroom: a red light bulb.",
    },
    {
      by: "Tomás",
      type: MessageType.INVITATION,
      // These details of the room are written out here and not read from the stored room, so a
      // change to one doesn't reach the other. Ids of people are strings, while those of the room
      // and the topic are numbers.
      content: ({ idOf, room }) => ({
        inviteId: room.topicId,
        sender: { id: idOf("Tomás") },
        room: {
          id: room.roomId,
          type: RoomType.GROUP,
          creatorId: idOf("Maya"),
          name: ROOM,
          isOpen: true,
        },
      }),
    },
    {
      by: "Support",
      type: MessageType.APPOINTMENT,
      // Price, time and invite stay in the appointment's record, which this id leads to.
      content: ({ appointmentId }) => ({ appointmentId }),
    },
    {
      by: "Support",
      type: MessageType.APPOINTMENT_REMINDER,
      // `startTime` is a fixed text and isn't worked out from the date of the appointment.
      content: ({ appointmentId }) => ({ appointmentId, startTime: "24" }),
    },
    {
      by: "Support",
      type: MessageType.BUY_PRODUCT,
      // The uuid is found because the "product" entry comes earlier. The total is a literal that
      // matches one piece at the product's price of 48, so a new price has to be entered here too.
      content: ({ idOf, room, uuidOf, productId, details }) => ({
        customerId: idOf("You"),
        productOwnerId: idOf("Maya"),
        roomId: room.roomId,
        topicId: room.topicId,
        messageUuid: uuidOf("product"),
        productId,
        quantity: 1,
        totalAmount: 48,
        currency: "USD",
        dashboardUrl: details,
        streetAddress: "14 Maple Street",
        apartment: "Flat 3",
        city: "Portland",
        state: "ME",
        zipCode: "04101",
        country: "United States",
        phone: "+12025550107",
        email: "you@example.com",
      }),
    },
    {
      by: "Support",
      type: MessageType.PAYMENT_RECEIPT,
      // Links in these receipts all lead to the same page of details, as there is no real receipt
      // behind them.
      content: ({ idOf, details }) => ({
        creatorId: idOf("Maya"),
        amountUsd: 5,
        receiptUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.PRODUCT_RECEIPT,
      // The price of the product again, for a quantity of 1.
      content: ({ idOf, details }) => ({
        creatorId: idOf("Maya"),
        amountUsd: 48,
        receiptUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.REFERRAL_INCOME,
      // The key for the other person depends on the type: `refereeId` here, `senderId` for tips,
      // donations and subscriptions, `openerId` for an opened envelope.
      content: ({ idOf, details }) => ({
        refereeId: idOf("Leo"),
        amountUsd: 1.2,
        dashboardUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.TIP_INCOME,
      // A tip has two links, which are separate keys even though both get the same address here.
      content: ({ idOf, details }) => ({
        senderId: idOf("Priya"),
        amountUsd: 2,
        deepLink: details,
        dashboardUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.DONATION_INCOME,
      content: ({ idOf, details }) => ({
        senderId: idOf("Aiko"),
        amountUsd: 25,
        dashboardUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_INCOME,
      // The amount equals the price of the plan in `addPlan`. The name and type of the room are
      // copied in, so the notice doesn't depend on a lookup.
      content: ({ idOf, details }) => ({
        senderId: idOf("Elif"),
        amountUsd: 12,
        roomName: ROOM,
        roomType: RoomType.GROUP,
        dashboardUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.EMAIL_UPDATE,
      content: ({ idOf, details }) => ({
        senderId: idOf("You"),
        amountUsd: 37,
        dashboardUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.PAY_FOR_APPOINTMENT,
      // Matches the price of 60 in `appointment` above, as does the receipt that follows.
      content: ({ idOf, details }) => ({
        senderId: idOf("You"),
        amountUsd: 60,
        receiptUrl: details,
        deepLink: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.APPOINTMENT_RECEIPT,
      // Samuel can be named although he isn't a member, because `idOf` asks the cast and not the
      // room.
      content: ({ idOf, details }) => ({
        creatorId: idOf("Samuel"),
        amountUsd: 60,
        receiptUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.OPEN_RED_ENVELOPE,
      // Both amounts are written out. Neither is calculated from the other or from the envelope's
      // price of 20.
      content: ({ idOf, details }) => ({
        senderId: idOf("Maya"),
        amountUsd: 6.5,
        amountMbtc: 0.11,
        receiptUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.SOMEONE_OPEN_RED_ENVELOPE,
      // Carries the full name as fixed text beside the id, so it doesn't follow a change of the
      // profile.
      content: ({ idOf, details }) => ({
        openerId: idOf("Tomás"),
        authorName: "Tomás Herrera",
        deepLink: details,
        receiptUrl: details,
      }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_RECEIPT,
      content: ({ details }) => ({ roomName: ROOM, amountUsd: 12, receiptUrl: details }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_RENEW_REMINDER,
      // The end lies 3 days after the room was built, not after the time of this message, which is
      // more than 62 hours in the past. So the date is still ahead when the room is first opened.
      content: () => ({ ...plan, roomName: ROOM, amount: 12, endDate: inDays(3) }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_RENEW_SUCCESS,
      content: () => ({ ...plan, roomName: ROOM }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_RENEW_FAILED,
      content: () => ({ roomName: ROOM }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_PAYMENT_FAILED,
      content: ({ details }) => ({ roomName: ROOM, invoiceUrl: details }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_UPDATED,
      // Doesn't use `plan`, because old and new values need keys of their own. The example changes
      // both price and interval, from 5 a month to 99 a year.
      content: () => ({
        roomName: ROOM,
        oldPlanName: "Back row",
        oldPrice: 5,
        oldPlanInterval: SubscriptionIntervalType.MONTH,
        oldPlanIntervalCount: 1,
        newPlanName: "Front row",
        newPrice: 99,
        newPlanInterval: SubscriptionIntervalType.YEAR,
        newPlanIntervalCount: 1,
      }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_CANCELED,
      // A canceled subscription still has an end ahead, here 20 days after the building of the
      // room.
      content: () => ({ ...plan, roomName: ROOM, endDate: inDays(20) }),
    },
    {
      by: "Support",
      type: MessageType.SUBSCRIPTION_PLAN_DEACTIVATED,
      content: () => ({ ...plan, roomName: ROOM, roomType: RoomType.GROUP }),
    },
    {
      by: "Support",
      type: MessageType.TRIAL_PERIOD_END,
      // The subscription starts one day after the trial ends: days 3 and 2, both counted from the
      // building of the room.
      content: () => ({
        ...plan,
        roomName: ROOM,
        amount: 12,
        trialDateEnd: inDays(2),
        subscriptionStartingDate: inDays(3),
      }),
    },
    { by: "Support", type: MessageType.VERIFICATION, content: () => ({ code: "4711" }) },
    {
      by: "Support",
      type: MessageType.VERIFICATION_FINISHED,
      content: ({ idOf }) => ({ accountId: idOf("You"), accountName: "You" }),
    },
    { by: "Support", type: MessageType.EMAIL_VERIFICATION },
    {
      by: "Support",
      type: MessageType.REACTION_NOTIFICATION,
      // `room` contributes `roomId` and `topicId`. They fit the message "question", which names no
      // topic and so is in the first one.
      content: ({ idOf, room, uuidOf }) => ({
        senderId: idOf("Priya"),
        senderName: "Priya Raman",
        emoji: "😍",
        roomName: ROOM,
        ...room,
        messageUuid: uuidOf("question"),
      }),
    },
    { by: "Jonas", type: MessageType.TOPIC_CHANGED, content: () => ({ name: "Darkroom" }) },
    { by: "Jonas", type: MessageType.TOPIC_DELETED, content: () => ({ name: "Lost lens caps" }) },
    { by: "Jonas", type: MessageType.TOPIC_RESTORED, content: () => ({ name: "Lost lens caps" }) },
    { by: "Aiko", type: MessageType.MESSAGE_MOVED },
    { by: "Leo", type: MessageType.USER_LEFT },
    { by: "You", text: "I have seen everything now. 🎞️" },
  ],
}
