import { boolean, type InferType, number, string } from "yup"
import {
  SubscriptionIntervalType,
  SubscriptionPlanState,
  SubscriptionRepeatType,
} from "@/foundation"
import { memberOf, record } from "./caster"
import { CurrencyJSONSchema, ECommercePriceJSONSchema } from "./commerce"
import { receivedList } from "./receivedList"
import { DateISO8601JSONSchema, IdJsonSchema, paginationJSONSchema } from "./shared"

export const IntervalJSONSchema = memberOf(SubscriptionIntervalType)
export const SubscriptionTypeJSONSchema = memberOf(SubscriptionRepeatType)
export const SubscriptionPlanStateJSONSchema = memberOf(SubscriptionPlanState)

/** A subscription plan of a room. Forms validate its fields individually. */
export const ProductPriceJSONSchema = record({
  id: IdJsonSchema,
  roomId: IdJsonSchema,
  currency: CurrencyJSONSchema,
  price: ECommercePriceJSONSchema,
  trialPeriodDays: number().min(1),
  /** The number of intervals between two payments. */
  intervalCount: number().min(1).max(11).required(),
  interval: IntervalJSONSchema,
  type: SubscriptionTypeJSONSchema,
  /** The discount. Absent if there is none. */
  coupon: record({
    id: IdJsonSchema,
    amountOff: number().min(0.01),
    percentOff: number().min(0.01).max(99.99),
    discountFrom: DateISO8601JSONSchema,
    discountTill: DateISO8601JSONSchema,
    isInfinite: boolean(),
  })
    .optional()
    .default(undefined),
  product: record({
    id: IdJsonSchema,
    roomId: IdJsonSchema,
    name: string().min(1).max(300).required(),
    description: string().min(1).max(300).required(),
  }),
})

export type ProductPrice = InferType<typeof ProductPriceJSONSchema>

export const ProductPricesJSONSchema = record({
  /** Whether the viewer can still use a free trial in this room. */
  isTrialAllowed: boolean(),
  prices: receivedList(ProductPriceJSONSchema),
})

const RoomSubscriptionJSONSchema = record({
  id: IdJsonSchema,
  link: string(),
  /** The last digits of the card. */
  last4: string(),
  roomId: IdJsonSchema,
  subscriptionPlanId: IdJsonSchema,
  /** The next plan, if the subscriber has changed it. */
  newSubscriptionPlanId: IdJsonSchema,
  state: SubscriptionPlanStateJSONSchema,
  subscriberId: string(),
  paymentProvider: string(),
  currentPeriodEnd: string(),
  providerSubscriptionId: string(),
  /** The subscription was cancelled and ends after the paid period. */
  prolongationStopped: boolean().default(false),
  plans: receivedList(ProductPriceJSONSchema),
})

/** The subscription of a user to a room. */
export type RoomSubscription = InferType<typeof RoomSubscriptionJSONSchema>

/** The viewer's subscriptions. */
export const SubscriptionPlansJSONSchema = paginationJSONSchema(RoomSubscriptionJSONSchema)
