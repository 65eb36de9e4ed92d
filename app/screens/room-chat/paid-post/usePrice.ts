import { useState } from "react"
import type { Message } from "@/data/protocol"
import {
  DEFAULT_SELECTED_DONATE,
  getDefaultCurrency,
  isValidCost,
  SUPPORTED_CURRENCIES,
} from "@/foundation"

/** The price of a post, and what the user is typing to change it. */
export const usePrice = (post?: Pick<Message, "viewCost" | "currency">) => {
  const [cost, setCost] = useState(post?.viewCost ?? Number(DEFAULT_SELECTED_DONATE))
  const [currency, setCurrency] = useState(
    SUPPORTED_CURRENCIES.find((supported) => supported === post?.currency) ?? getDefaultCurrency(),
  )
  /** The text of the field for another amount. Absent while the field is closed. */
  const [typed, setTyped] = useState<string>()
  const [isRefused, setRefused] = useState(false)

  const change = (text?: string) => {
    setRefused(false)
    setTyped(text)
  }
  return {
    cost,
    currency,
    typed,
    isRefused,
    setCost,
    setCurrency,
    openField: () => change(""),
    closeField: () => change(),
    type: change,
    /** Takes over the typed amount and closes the field, unless the amount isn't allowed. */
    confirm: () => {
      const amount = Number(typed)
      if (!isValidCost(amount)) return setRefused(true)
      setCost(amount)
      change()
    },
  }
}

export type Price = ReturnType<typeof usePrice>
