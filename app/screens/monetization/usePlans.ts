import { useCallback, useEffect, useState } from "react"
import { useApi, useApiWithState, useSynced } from "@/data/hooks"
import type { HttpClient, Room } from "@/data/protocol"
import { isPelno, PaymentRule } from "@/foundation"

/** The subscription plans of a room. They are loaded whenever it begins to have subscriptions. */
export const usePlans = ({ id: roomId, paymentRule }: Room): Plans => {
  const [fetchPlans, isLoading, failure] = useApiWithState(useApi("getActiveProductPrices"))
  const [list, setList] = useState<Plans["list"]>()
  const refresh = useCallback(async () => {
    const [reply] = await fetchPlans({ roomId })
    if (reply) setList(reply.data.prices)
  }, [fetchPlans, roomId])
  const isNeeded = isPelno && paymentRule === PaymentRule.SUBSCRIPTION
  // Turns false and true again after each reconnection.
  const isSynced = useSynced()
  useEffect(() => {
    if (isNeeded && isSynced) refresh()
  }, [isNeeded, isSynced, refresh])
  return { list, refresh, isLoading, failure }
}

export type Plans = {
  /** Undefined until they are known. */
  list?: Awaited<ReturnType<HttpClient["getActiveProductPrices"]>>["data"]["prices"]
  refresh: () => Promise<void>
  isLoading: boolean
  failure: unknown
}
