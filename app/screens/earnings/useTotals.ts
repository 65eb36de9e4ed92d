import { useCallback, useEffect, useRef, useState } from "react"
import { useApi, useApiWithState, useIncome } from "@/data/hooks"
import type { TotalTransactionsHistoryResponse } from "@/data/services"
import { alertReply, UserType } from "@/foundation"
import { useLatest } from "@/ui/hooks"

/** The user's earnings. A missing amount is 0. */
export type Totals = Partial<TotalTransactionsHistoryResponse>

/**
 * Loads the earnings, and loads them again when the tab is selected or left and when somebody has
 * paid. Guests have no earnings, so theirs are only loaded on request.
 */
export const useTotals = (viewerType: UserType | undefined, focused: boolean) => {
  const [totals, setTotals] = useState<Totals>()
  const [fetchTotals, isLoading, failure] = useApiWithState(
    useApi("getTotalPaymentsTransactionsHistory"),
  )
  const latest = useLatest({ totals, isLoading })
  const callCount = useRef(0)

  const refresh = useCallback(async () => {
    callCount.current += 1
    const ownCall = callCount.current
    const [next, failure] = await fetchTotals()
    // The reply to a later call is newer.
    if (ownCall !== callCount.current) return
    if (next) setTotals(next)
    // Without amounts, the tab itself shows the failure.
    else if (latest.current.totals) alertReply(failure)
  }, [fetchTotals, latest])

  const isGuest = viewerType === UserType.GUEST
  useEffect(() => {
    if (!isGuest && (focused || !latest.current.isLoading)) refresh()
  }, [isGuest, focused, refresh, latest])
  useIncome(() => {
    if (!isGuest && focused) refresh()
  })
  return { totals, isLoading, failure: totals ? undefined : failure, refresh }
}
