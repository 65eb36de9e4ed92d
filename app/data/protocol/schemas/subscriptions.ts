import { boolean, number, string } from "yup"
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

/** A plan that members can subscribe to. Its forms validate the fields one by one. */
export const ProductPriceJSONSchema = record({
  id: IdJsonSchema,
  roomId: IdJsonSchema,
  currency: CurrencyJSONSchema,
  price: ECommercePriceJSONSchema,
  trialPeriodDays: number().min(1),
  /** How many intervals pass between two payments. */
  intervalCount: number().min(1).max(11).required(),
  interval: IntervalJSONSchema,
  type: SubscriptionTypeJSONSchema,
  /** The discount. A plan without one has none, rather than an empty one. */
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

export const ProductPricesJSONSchema = record({
  /** Whether the viewer may still try a plan of the room for free. */
  isTrialAllowed: boolean(),
  prices: receivedList(ProductPriceJSONSchema),
})

/** The viewer's subscriptions. */
export const SubscriptionPlansJSONSchema = paginationJSONSchema(
  record({
    id: IdJsonSchema,
    link: string(),
    /** The last digits of the card that pays. */
    last4: string(),
    roomId: IdJsonSchema,
    subscriptionPlanId: IdJsonSchema,
    /** The plan that follows when the paid time ends. */
    newSubscriptionPlanId: IdJsonSchema,
    state: SubscriptionPlanStateJSONSchema,
    subscriberId: string(),
    paymentProvider: string(),
    currentPeriodEnd: string(),
    providerSubscriptionId: string(),
    /** The subscriber has cancelled: it ends with the paid time. */
    prolongationStopped: boolean().default(false),
    plans: receivedList(ProductPriceJSONSchema),
  }),
)
