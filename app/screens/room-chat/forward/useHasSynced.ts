import { useState } from "react"
import { useSynced } from "@/data/hooks"

/**
 * Whether the rooms have been synchronised since the screen was opened. It stays true when the
 * connection is lost, because the user would otherwise lose their choice of rooms.
 */
export const useHasSynced = (): boolean => {
  const isSynced = useSynced()
  const [hasSynced, setHasSynced] = useState(isSynced)
  if (isSynced && !hasSynced) setHasSynced(true)
  return hasSynced
}
