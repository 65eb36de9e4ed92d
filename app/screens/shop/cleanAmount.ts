/** Turns typed text into a number with a decimal point and at most two decimals. */
export const cleanAmount = (typed: string): string => {
  const digits = typed.replace(",", ".").replace(/[^\d.]/g, "")
  return /^\d*(\.\d{0,2})?/.exec(digits)?.[0] ?? ""
}
