import type { GooglePayProps } from "../types"

export const GooglePay = (_: GooglePayProps) => null
