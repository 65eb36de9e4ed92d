import type {
  AppointmentPaymentState,
  AppointmentRepeatType,
  AppointmentState,
  AppointmentStatus,
  PaymentType,
  ProductState,
  ProductType,
  SubscriptionPlanState,
} from "../../app/foundation/constants/enums.ts"

/** Products, payments, subscriptions and appointments. */
export class Commerce {
  /** Includes red envelopes. */
  readonly products = new Map<number, Product>()
  readonly orders = new Map<number, Order>()
  readonly payments = new Map<number, Payment>()
  readonly cards = new Map<string, Card>()
  readonly cardSetups: CardSetup[] = []
  readonly plans = new Map<number, Plan>()
  readonly subscriptions = new Map<number, Subscription>()
  readonly appointments = new Map<number, Appointment>()
  /** States of the creators' payout accounts, by account id. */
  readonly payoutStates = new Map<number, "NEW" | "ACTIVE" | "DISCONNECTED">()

  productsOf(roomId: number): Product[] {
    return [...this.products.values()].filter((product) => product.roomId === roomId)
  }
}

export type Product = {
  id: number
  created: string
  modified: string
  roomId: number
  ownerId: number
  type: ProductType
  state: ProductState
  name: string
  description: string
  price: number
  currency: string
  /** Null when unlimited. */
  quantity: number | null
  attachments: Picture[]
  taxCode?: string | null
  taxFeePct?: number | null
  shippingPrice?: number | null
  shippingDescription?: string | null
  /** Only for red envelopes: who opened it, and the amounts they got. */
  shares: { accountId: number; amount: number; created: string }[]
}

export type Picture = { id: number; url: string; isMain: boolean; [field: string]: unknown }

export type Order = {
  id: number
  productId: number
  buyerId: number
  quantity: number
  amount: number
  currency: string
  /** Where to ship the items, and how to reach the buyer. All texts can be empty. */
  address: Record<string, string>
  /** The items of a reserved order can't be ordered by anybody else. */
  state: "RESERVED" | "RELEASED" | "PAID"
  /** A time stamp in ms. */
  reservedUntil: number
}

/** What the card provider can be asked to confirm. */
type Confirmable = {
  state: "OPEN" | "PROCESSING" | "PAID" | "FAILED"
  /** Allows anyone who knows it to pay. */
  clientSecret: string
  /** Part of the address of the page on which the cardholder confirms. */
  confirmationId?: string
}

/** The permission to charge a card for subscriptions. */
export type CardSetup = Confirmable & { id: string; card: Card }

export type Payment = Confirmable & {
  id: number
  created: string
  /** When the card was charged. */
  settled?: string
  type: PaymentType
  payerId: number
  /** The account that receives the money. */
  ownerId: number
  amount: number
  currency: string
  roomId: number
  messageUuid?: string
  orderId?: number
  inviteId?: number
}

/** A card as stored by the card provider. */
export type Card = {
  id: string
  last4: string
  brand: string
  /** Why every charge of the card is declined. */
  decline?: string
  /** The account that saved the card for later payments. */
  ownerId?: number
  /** Set once the card may be charged for subscriptions. */
  setupIntent?: string
}

export type Plan = {
  id: number
  roomId: number
  isActive: boolean
  /** What the room's creator chose: price, interval, trial days, coupon, product. */
  terms: {
    price: number
    currency: string
    trialPeriodDays?: number
    coupon?: Coupon
    [field: string]: unknown
  }
  months: number
}

type Coupon = {
  id: number
  amountOff?: number
  percentOff?: number
  /** ISO 8601. */
  discountFrom?: string
  discountTill?: string
  isInfinite?: boolean
}

export type Subscription = {
  id: number
  roomId: number
  subscriberId: number
  planId: number
  /** The plan to switch to when the paid period ends. */
  nextPlanId?: number
  state: SubscriptionPlanState
  currentPeriodEnd: string
  /** The subscription was cancelled and expires at the end of the period. */
  prolongationStopped: boolean
  cardId: string
  /** Ended subscriptions are kept, because each user gets only one free trial in a room. */
  isEnded: boolean
}

export type Appointment = {
  id: number
  created: string
  modified: string
  creatorId: number
  ownerId: number
  roomId: number
  topicId: number
  appointmentDate: string
  /** The time slot. Absent if only the day is known. */
  since?: string
  till?: string
  title: string
  details: string
  state: AppointmentState
  currency: string
  price?: number
  appFee?: number
  providerFee?: number
  isPatientFee: boolean
  repeatType: AppointmentRepeatType
  chainId?: string
  invites: AppointmentInvite[]
  /** Both sides have been reminded of it. */
  isReminded?: boolean
}

export type AppointmentInvite = {
  id: number
  appointmentId: number
  invitedUserId?: number
  /** Only for somebody who has no account yet. */
  invitedUserPhone?: string
  response: AppointmentStatus
  paymentState?: AppointmentPaymentState
}
