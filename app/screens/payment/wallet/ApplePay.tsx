import type { ApplePayProps } from "../types"

export const ApplePay = (_: ApplePayProps) => null
