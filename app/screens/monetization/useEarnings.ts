import { useReducer } from "react"
import { useApi, useIncome } from "@/data/hooks"
import type { HttpClient } from "@/data/protocol"
import { useAsync } from "@/ui/hooks"

/** What a room has earned with each of its paid features. Follows new payments. */
export const useEarnings = (roomId: string): Earnings => {
  const fetchEarnings = useApi("getPayments")
  const [paymentCount, countPayment] = useReducer((count: number) => count + 1, 0)
  useIncome(countPayment)
  const [amounts, failure] = useAsync(
    async () => (await fetchEarnings({ roomId })).data,
    [roomId, paymentCount],
  )
  return {
    amounts,
    isLoading: !amounts && !failure,
    failure: amounts ? undefined : failure,
    refresh: countPayment,
  }
}

export type Earnings = {
  /** Undefined until they are known. */
  amounts?: Awaited<ReturnType<HttpClient["getPayments"]>>["data"]
  isLoading: boolean
  failure: unknown
  refresh: () => void
}
