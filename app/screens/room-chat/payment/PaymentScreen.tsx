import { useEffect, useRef } from "react"
import { useNavigationState } from "@/data/hooks"
import { Navigation } from "@/platform/navigation"
import { Screen } from "@/ui"

/** Where a page for payments leads back to. The room that was paid in takes its place at once. */
export const PaymentScreen = () => {
  const parameters = useNavigationState(({ routes, index }) => routes[index]?.params)
  const first = useRef(parameters)
  useEffect(() => {
    Navigation.replace("RoomChat", first.current as { roomId: string })
  }, [])
  return <Screen loading testID="payment_screen" />
}
