import { useRef, useState } from "react"

/** Returns whether `pay` is running, and a function that calls `pay` unless it is running. */
export const usePayButton = (pay: () => Promise<void>): [isBusy: boolean, press: () => void] => {
  const [isBusy, setBusy] = useState(false)
  // A second tap can come before the button is disabled.
  const isPaying = useRef(false)
  const press = async () => {
    if (isPaying.current) return
    isPaying.current = true
    setBusy(true)
    try {
      await pay()
    } finally {
      isPaying.current = false
      setBusy(false)
    }
  }
  return [isBusy, press]
}
