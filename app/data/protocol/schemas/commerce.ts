/*
 * Holds the rules for shop products and red envelopes, both for what sellers enter and send and
 * for what the server returns. Small schemas for single fields are combined into records, so a
 * limit changed here affects forms and requests alike. Limits such as `min` and `max` count when a
 * value is validated; casting converts values without checking them. Received products are cast by
 * one of three records, chosen by their type.
 */
import { boolean, type InferType, type ISchema, lazy, mixed, number, string } from "yup"
import {
  Currency,
  MAX_PRODUCT_DESCRIPTION_LENGTH,
  MAX_PRODUCT_NAME_LENGTH,
  ProductState,
  ProductType,
} from "@/foundation"
import { isLocalFile } from "@/platform/files"
import type { ProductAttachment } from "../database"
import { compactList, memberOf, record } from "./caster"
import { receivedList } from "./receivedList"
import {
  ChosenNameJSONSchema,
  DateISO8601JSONSchema,
  IdJsonSchema,
  LinkJSONSchema,
  MaybeLinkJSONSchema,
} from "./shared"

/**
 * A missing or null currency becomes USD. When casting, an unknown text is kept and not replaced
 * by the default.
 */
export const CurrencyJSONSchema = memberOf(Currency).default(Currency.USD)

export const ProductNameJSONSchema = ChosenNameJSONSchema.min(1)
  .max(MAX_PRODUCT_NAME_LENGTH)
  .required()
export const ProductDescriptionJSONSchema = string()
  .min(1)
  .max(MAX_PRODUCT_DESCRIPTION_LENGTH)
  .required()

/**
 * A received price of 1500 survives the cast, but a form with this price is refused.
 */
export const ECommercePriceJSONSchema = number().min(1).max(999).required()
/** In per cent. */
export const ECommerceTaxFeeJSONSchema = number().min(0).max(100)
export const ECommerceTaxCodeJSONSchema = string().max(50)
/** Null if the quantity is unlimited. */
export const ECommerceQuantityJSONSchema = number().min(0).nullable()

/**
 * Tells typed input from stored values: forms hold texts, whereas stored prices are numbers or
 * null.
 */
const isFilledText = (value: unknown) => typeof value === "string" && value !== ""

/** Only texts typed in forms are validated. Stored values are always accepted. */
const shippingPrice = number().min(0).max(999).required()
const anyPrice = mixed<number>().nullable()
const anyDescription = mixed<string>().nullable()
/**
 * The text "1200" is checked against the limit of 999 and refused, while the number 1200, null and
 * "" pass through `anyPrice`.
 */
export const ECommerceShippingPriceJSONSchema = lazy((value: unknown) =>
  isFilledText(value) ? shippingPrice : anyPrice,
)
export const ECommerceShippingDescriptionJSONSchema = lazy((value: unknown) =>
  isFilledText(value) ? ProductDescriptionJSONSchema : anyDescription,
)

export const RedEnvelopePriceJSONSchema = number().min(0.01).required()
export const RedEnvelopeQuantityJSONSchema = number().min(2).max(100).required()
/** The number of the cover picture. */
export const RedEnvelopeCoverJSONSchema = number().min(1).max(400).default(1)

/**
 * Shared by the request and the received shop product, so that both treat these fields alike.
 */
const shopProductFields = {
  currency: CurrencyJSONSchema,
  price: ECommercePriceJSONSchema,
  taxCode: ECommerceTaxCodeJSONSchema,
  taxFeePct: ECommerceTaxFeeJSONSchema,
  quantity: ECommerceQuantityJSONSchema,
}

/** The pictures of a product, without paths of local files: the seller must not choose them. */
export const PicturesJSONSchema = compactList(
  record({
    id: string(),
    isMain: boolean(),
    url: LinkJSONSchema,
    type: string(),
    name: string(),
    contentType: string(),
    thumbnailUrl: MaybeLinkJSONSchema.nullable(),
    size: number(),
  }),
).transform((pictures?: { url: string }[]) => pictures?.filter(({ url }) => !isLocalFile(url)))

/**
 * `isInfinite` must stay after `quantity`, because its default reads the quantity that has already
 * been cast. Null or a missing quantity gives true; 0 gives false, as it means that nothing is
 * left and not that there is no limit.
 */
export const ECommerceServerJSONSchema = record({
  roomId: IdJsonSchema,
  name: ProductNameJSONSchema,
  description: ProductDescriptionJSONSchema,
  ...shopProductFields,
  attachments: mixed<ProductAttachment[]>(),
  shippingPrice: ECommerceShippingPriceJSONSchema,
  shippingDescription: ECommerceShippingDescriptionJSONSchema,
  isInfinite: boolean().default((options) => options?.parent?.quantity == null),
})

export const RedEnvelopeServerJSONSchema = record({
  roomId: IdJsonSchema,
  name: ProductNameJSONSchema,
  description: ProductDescriptionJSONSchema,
  price: RedEnvelopePriceJSONSchema,
  totalUsd: RedEnvelopePriceJSONSchema,
  totalMbtc: RedEnvelopePriceJSONSchema,
  quantity: RedEnvelopeQuantityJSONSchema,
  currency: CurrencyJSONSchema,
})

/**
 * The fields that products of every type have, including those of a type that isn't known here.
 */
const productFields = {
  id: IdJsonSchema,
  roomId: IdJsonSchema,
  ownerId: IdJsonSchema,
  state: memberOf(ProductState),
  name: ProductNameJSONSchema,
  created: DateISO8601JSONSchema.required(),
  description: ProductDescriptionJSONSchema,
  type: memberOf(ProductType).required(),
}

/**
 * The shipping fields have no limits here, in contrast to the request.
 */
const shopProduct = record({
  ...productFields,
  ...shopProductFields,
  attachments: PicturesJSONSchema,
  shippingPrice: number().nullable(),
  shippingDescription: string().nullable(),
})
const redEnvelope = record({
  ...productFields,
  cover: RedEnvelopeCoverJSONSchema,
  price: RedEnvelopePriceJSONSchema,
  quantity: RedEnvelopeQuantityJSONSchema,
})
const otherProduct = record(productFields)

/** The fields depend on the type of the product. */
type ProductRecord = InferType<typeof otherProduct> &
  Partial<InferType<typeof shopProduct>> & { cover?: number }

/**
 * The choice is made for each product by its raw value, before any conversion, so one list can mix
 * the types.
 */
export const ProductDatabaseJSONSchema = lazy(
  (product?: { type?: ProductType }): ISchema<ProductRecord> => {
    // The optional chaining covers a missing product, and a product without a type is read as a
    // shop product.
    switch (product?.type ?? ProductType.E_COMMERCE) {
      case ProductType.E_COMMERCE:
        return shopProduct
      case ProductType.RED_ENVELOPE:
        return redEnvelope
      // `memberOf` lets unknown types through when casting, so such a product still keeps its
      // name, owner and other common fields. Its price isn't declared and is removed if undeclared
      // keys are dropped.
      default:
        return otherProduct
    }
  },
)

export const ProductsDatabaseJSONSchema = record({
  content: receivedList(ProductDatabaseJSONSchema),
})
