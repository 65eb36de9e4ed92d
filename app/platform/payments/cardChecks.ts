import valid from "card-validator"

/**
 * Checks what the user types, before the card provider sees it. Passing them doesn't mean that the
 * card exists.
 */
export const cardChecks = {
  number: valid.number,
  expiry: valid.expirationDate,
  securityCode: valid.cvv,
  postalCode: valid.postalCode,
}

/** `card` is the brand, once the digits tell it. */
export type CardNumberCheck = ReturnType<typeof valid.number>
