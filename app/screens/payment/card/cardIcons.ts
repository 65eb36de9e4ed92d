/** The brands that have an icon of their own, under their name. */
const CARDS_ICONS = ["visa", "mastercard", "amex", "unionpay"] as const

export const getCardIcon = (brand = ""): (typeof CARDS_ICONS)[number] | "credit-card" =>
  CARDS_ICONS.find((icon) => icon === (brand === "american-express" ? "amex" : brand)) ??
  "credit-card"
