import { useEffect, useState } from "react"
import { borrowAddress } from "./addresses"
import { isLocalFile } from "./paths"

/**
 * The address under which a view can draw a file. That of a local one is absent until it is made,
 * and lasts as long as the view; any other is handed on.
 */
export const useFileAddress = (address?: string | null): string | undefined => {
  const path = address && isLocalFile(address) ? address.replace(/\?hash=\d*$/, "") : undefined
  const [made, setMade] = useState<{ path: string; address?: string }>()
  useEffect(() => {
    if (!path) return
    let isShown = true
    const loan = borrowAddress(path)
    loan.address.then((address) => isShown && setMade({ path, address }))
    return () => {
      isShown = false
      loan.giveBack()
    }
  }, [path])
  if (path) return made?.path === path ? made.address : undefined
  return address || undefined
}
