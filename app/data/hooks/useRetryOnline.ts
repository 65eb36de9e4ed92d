import { useEffect } from "react"
import { onConnectionChange } from "@/platform/network"
import { useLatest } from "./useLatest"

/** After a failure, tries again as soon as the device is online again. */
export const useRetryOnline = (hasFailed: boolean, retry: () => unknown): void => {
  const latest = useLatest(retry)
  useEffect(() => {
    if (!hasFailed) return
    return onConnectionChange((isConnected) => isConnected && latest.current()).remove
  }, [hasFailed, latest])
}
