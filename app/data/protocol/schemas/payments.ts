/*
 * Casts payments and sums of money. The donors and the product statistics are pages of the same
 * payment entries, each with totals added beside the page fields. The other two schemas are flat
 * sets of sums without entries. Where a sum is required, 0 satisfies the schema but an absent
 * value doesn't.
 */
import { number, string } from "yup"
import { record } from "./caster"
import { CurrencyJSONSchema } from "./commerce"
import { IdJsonSchema, paginationFields } from "./shared"

// Amounts ending in `Mbtc` are in millibitcoin.

const PaymentJSONSchema = record({
  id: IdJsonSchema,
  trxMbtcAmount: number(),
  currency: CurrencyJSONSchema,
  created: string().required(),
  trxAmount: number().required(),
})

/** The donors of a room or message, or the users who opened a red envelope. */
export const DonorsDatabaseJSONSchema = record({
  ...paginationFields(PaymentJSONSchema),
  startTime: string(),
  remainingUsd: number(),
  remainingMBtc: number(),
  totalMbtcAmount: number(),
})

/**
 * Has the same kind of entries as the donors, but `totalMbtcAmount` is the only total.
 */
export const ProductsStatisticDatabaseJSONSchema = record({
  ...paginationFields(PaymentJSONSchema),
  totalMbtcAmount: number(),
})

/** The earnings of a room, or of the viewer. */
export const PaymentDatabaseJSONSchema = record({
  totalMbtcAmount: number(),
  totalTipsMbtcAmount: number(),
  totalDonationsMbtcAmount: number(),
  pelnoFee: number().required(),
  providerFee: number().required(),
  likesAmount: number().required(),
  donateAmount: number().required(),
  totalNetAmount: number().required(),
  paidPostsAmount: number().required(),
  totalGrossAmount: number().required(),
  shopProductAmount: number().required(),
  subscriptionAmount: number().required(),
})

/**
 * Every sum is required, so a viewer without referrals needs `referralsAmount: 0`. In the earnings
 * above, the three totals in millibitcoin may be absent.
 */
export const TotalTransactionsHistoryDatabaseJSONSchema = record({
  currentAccountBalance: number().required(),
  totalEarned: number().required(),
  productsAmount: number().required(),
  paidPostsAmount: number().required(),
  tipsAmount: number().required(),
  donationsAmount: number().required(),
  referralsAmount: number().required(),
  subscriptionAmount: number().required(),
  appointmentsAmount: number().required(),
})
