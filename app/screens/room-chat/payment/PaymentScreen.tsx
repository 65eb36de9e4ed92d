import { useEffect, useRef } from "react"
import { Navigation, useNavigationState } from "@/platform/navigation"
import { Screen } from "@/ui"

/** External payment pages return to this route. It redirects to the room of the payment. */
export const PaymentScreen = () => {
  const parameters = useNavigationState(({ routes, index }) => routes[index]?.params)
  const first = useRef(parameters)
  useEffect(() => {
    Navigation.replace("RoomChat", first.current as { roomId: string })
  }, [])
  return <Screen loading testID="payment_screen" />
}
