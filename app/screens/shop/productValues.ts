/*
 * Converts a product between its stored form, the form in which the user edits it, and the fields
 * that are sent. `describeNew` or `describeStored` supplies the initial values, `useProductValues`
 * lays the user's changes over them, and `toProduct` turns the result back into numbers when it is
 * published. `findErrors` checks the same edited values against the schemas of the protocol. The
 * functions share no state and don't modify what they are given.
 */
import type { Schema } from "yup"
import {
  ECommercePriceJSONSchema,
  ECommerceQuantityJSONSchema,
  ECommerceShippingDescriptionJSONSchema,
  ECommerceShippingPriceJSONSchema,
  ECommerceTaxCodeJSONSchema,
  ECommerceTaxFeeJSONSchema,
  type Product,
  type ProductAttachment,
  ProductDescriptionJSONSchema,
  ProductNameJSONSchema,
  type TaxInfo,
} from "@/data/protocol"
import { type Currency, errors, getCurrencySign, getDefaultCurrency } from "@/foundation"
import { texts } from "./texts"

/** A product while the user edits it. Numbers are texts, because they can be incomplete. */
export type ProductValues = {
  name: string
  description: string
  attachments: readonly ProductAttachment[]
  price: string
  currency: Currency
  /** Null if it is unlimited. */
  quantity: string | null
  shippingPrice: string
  shippingDescription: string
  isTaxed: boolean
  /**
   * The code and the fee keep their texts while `isTaxed` is false, but then they are neither
   * checked nor sent.
   */
  taxCode: string
  /** In per cent. */
  taxFeePct: string
}

/**
 * The tax fields start with the seller's own settings. A VAT of 19 gives `isTaxed` true and the
 * fee "19". A VAT of 0 also counts as taxed, with the fee "0", because only null and undefined
 * mean that there is none.
 */
export const describeNew = (seller?: Partial<TaxInfo> | null): ProductValues => ({
  name: "",
  description: "",
  attachments: [],
  price: "",
  currency: getDefaultCurrency(),
  quantity: "1",
  shippingPrice: "",
  shippingDescription: "",
  isTaxed: seller?.productVat != null,
  taxCode: seller?.productTaxCode ?? "",
  taxFeePct: String(seller?.productVat ?? ""),
})

/**
 * A price of 5 becomes "5.00", but 0 becomes an empty text. For the shipping price, `toProduct`
 * turns the empty text into 0 again. A quantity of 0 stays "0", because only a missing one means
 * unlimited.
 */
export const describeStored = (product: Product): ProductValues => ({
  name: product.name,
  description: product.description,
  attachments: product.attachments ?? [],
  price: product.price ? product.price.toFixed(2) : "",
  currency: product.currency,
  quantity: product.quantity == null ? null : String(product.quantity),
  shippingPrice: product.shippingPrice ? product.shippingPrice.toFixed(2) : "",
  shippingDescription: product.shippingDescription ?? "",
  isTaxed: product.taxFeePct != null,
  taxCode: product.taxCode ?? "",
  taxFeePct: String(product.taxFeePct ?? ""),
})

/** The fields for the service. The pictures are sent separately, and only if they have changed. */
export const toProduct = (values: ProductValues) => ({
  name: values.name,
  description: values.description,
  price: Number(values.price),
  currency: values.currency,
  quantity: values.quantity === null ? null : Number(values.quantity),
  shippingPrice: Number(values.shippingPrice),
  shippingDescription: values.shippingDescription,
  ...(values.isTaxed && { taxCode: values.taxCode, taxFeePct: Number(values.taxFeePct) }),
})

type ProductErrors = { [Name in keyof ProductValues]?: string }

/** The errors of the fields that are sent. */
export const findErrors = (values: ProductValues): ProductErrors => {
  const { isTaxed, taxCode } = values
  const currency = getCurrencySign(values.currency)
  // A check gives undefined for a valid value, so `&&` replaces the message of the schema only if
  // there is an error. An empty tax code is reported as required without asking the schema.
  const all: ProductErrors = {
    name: check(ProductNameJSONSchema, values.name),
    description: check(ProductDescriptionJSONSchema, values.description),
    price: check(ECommercePriceJSONSchema, values.price) && texts.priceError({ currency }),
    quantity: check(ECommerceQuantityJSONSchema, values.quantity) && texts.quantityError(),
    shippingPrice: check(ECommerceShippingPriceJSONSchema, values.shippingPrice),
    shippingDescription: check(ECommerceShippingDescriptionJSONSchema, values.shippingDescription),
    ...(isTaxed && {
      taxCode: taxCode ? check(ECommerceTaxCodeJSONSchema, taxCode) : errors.required(),
      taxFeePct: check(ECommerceTaxFeeJSONSchema, values.taxFeePct) && texts.taxFeeError(),
    }),
  }
  // Drops the valid fields, so the result has keys for the wrong ones only and is an empty object
  // if there are none.
  return Object.fromEntries(Object.entries(all).filter(([, error]) => error))
}

/**
 * Turns the exception of the schema into a return value. The converted value that `validateSync`
 * returns is ignored, because `toProduct` does its own conversion.
 */
const check = (schema: Pick<Schema, "validateSync">, value: unknown): string | undefined => {
  try {
    schema.validateSync(value)
    return undefined
  } catch (error) {
    return (error as Error).message
  }
}
