/*
 * Holds the wording for creating, showing and deactivating a subscription plan, including the
 * messages of planSchema. Each entry is made by text from a key and an English wording, and is a
 * function to be called where the wording is needed. planSchema builds on this: it passes the
 * functions on and has them called only when a check fails. Several wordings, such as "Cost", "No
 * end date" and "This field is required", are repeated literally in the tests next to this module
 * and have to be changed there too.
 */
import { text } from "@/foundation"

/**
 * Limits named in a message are enforced in planSchema, so both must change together: errorPrice
 * goes with 1 to 999, errorAmountMin with a least amount of 0.01, and errorPercentMax with a most
 * of 99.99. A name in braces is filled from the argument, so errorPrice({ currency: "€" }) gives
 * "Your price must be between €1 and €999". errorText also answers a trial of "0" days. The keys
 * don't follow one pattern, as deactivateTitle is found under "discount", so look a key up instead
 * of deriving it from the entry's name.
 */
export const texts = {
  headline: text("monetization.add-product-price.header.headline", "Subscription plan"),
  headlineDeactivate: text(
    "monetization.add-product-price.header.headlineDeactivate",
    "Deactivate subscription plan",
  ),
  subscriptionName: text("monetization.add-product-price.subscriptionName", "Subscription name"),
  cost: text("monetization.add-product-price.cost", "Cost"),
  duration: text("monetization.add-product-price.duration", "Duration"),
  description: text("monetization.add-product-price.description", "Description"),
  setTrialPeriod: text(
    "monetization.add-product-price.discount.setTrialPeriod",
    "Set trial period",
  ),
  descriptionTrialPeriod: text(
    "monetization.add-product-price.discount.descriptionTrialPeriod",
    "Users will be able to view your content for free during the trial period",
  ),
  freeDays: text("monetization.add-product-price.discount.freeDays", "Free days"),
  createProductPriceTitle: text(
    "monetization.add-product-price.createProductPriceTitle",
    "Are you sure you want to add subscription plan?",
  ),
  createProductPriceDescriptionAlert: text(
    "monetization.add-product-price.discount.createProductPriceDescriptionAlert",
    "This action is irreversible, if you deactivate your plan new subscribers will not be able to subscribe to this plan. Existing subscribers will not be affected.",
  ),
  deactivateOption: text(
    "monetization.add-product-price.discount.deactivateOption",
    "Deactivate option",
  ),
  deactivateTitle: text(
    "monetization.add-product-price.discount.deactivateTitle",
    "Are you sure you want to deactivate subscription plan?",
  ),
  deactivateDescriptionAlert: text(
    "monetization.add-product-price.discount.deactivateDescriptionAlert",
    "This action is irreversible. If you deactivate this plan, new subscribers will not be able to subscribe. Existing subscribers will automatically lose access to the associated content at the end of their billing period.",
  ),
  deactivateDescriptionTooltip: text(
    "monetization.add-product-price.discount.deactivateDescriptionTooltip",
    "By deactivating, new subscribers will not be able to subscribe to this plan. Existing subscribers will automatically lose access to the associated content at the end of their billing period.",
  ),
  errorPrice: text(
    "monetization.add-product-price.base-info.errorPrice",
    "Your price must be between {currency}1 and {currency}999",
  ),
  errorText: text("monetization.add-product-price.base-info.errorText", "This field is required"),
  setDiscount: text("monetization.add-product-price.discount.setDiscount", "Set discount"),
  descriptionDiscount: text(
    "monetization.add-product-price.discount.descriptionDiscount",
    "You can set a discount during your ad campaign to attract more subscribers",
  ),
  discountType: text("monetization.add-product-price.discount.discountType", "Discount type"),
  percent: text("monetization.add-product-price.discount.percent", "Percent"),
  amount: text("monetization.add-product-price.discount.amount", "Amount"),
  value: text("monetization.add-product-price.discount.value", "Value"),
  offerStartDate: text(
    "monetization.add-product-price.discount.offerStartDate",
    "Offer start date",
  ),
  offerEndDate: text("monetization.add-product-price.discount.offerEndDate", "Offer end date"),
  noEndDate: text("monetization.add-product-price.discount.noEndDate", "No end date"),
  errorAmountMin: text(
    "monetization.add-product-price.base-info.errorAmountMin",
    "Amount should be more than 0",
  ),
  errorAmountMax: text(
    "monetization.add-product-price.base-info.errorAmountMax",
    "Amount should be less than cost",
  ),
  errorPercentMin: text(
    "monetization.add-product-price.base-info.errorPercentMin",
    "Percent should be more than 0",
  ),
  errorPercentMax: text(
    "monetization.add-product-price.base-info.errorPercentMax",
    "Percent should be less than 100",
  ),
}
