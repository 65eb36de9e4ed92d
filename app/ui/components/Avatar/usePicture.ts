import { useCallback, useState } from "react"
import { useRetry } from "@/platform/network"

/**
 * Returns the address of a picture unless it can't be loaded, and the handler for that. The address
 * returns together with the network.
 */
export const usePicture = (address?: string | null) => {
  const [failed, setFailed] = useState<string | null>()
  const onError = useCallback(() => setFailed(address), [address])
  const hasFailed = Boolean(address) && failed === address
  useRetry(hasFailed, () => setFailed(undefined))
  return [hasFailed ? undefined : address || undefined, onError] as const
}
