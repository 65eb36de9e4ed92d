import { useEffect, useState } from "react"
import { borrowAddress, findAddress } from "./addresses"
import { isLocalFile } from "./paths"

/**
 * Returns the address for showing a file. For local files it is `undefined` until it has been
 * created, unless another component shows the file already, and it is valid while the component is
 * mounted. Other addresses are returned unchanged. The address of a missing file can't be loaded, so
 * that the picture or video reports an error.
 */
export const useFileAddress = (address?: string | null): string | undefined => {
  const path = address && isLocalFile(address) ? address.replace(/\?hash=\d*$/, "") : undefined
  const [created, setCreated] = useState<{ path: string; address: string }>()
  useEffect(() => {
    if (!path) return
    let isShown = true
    const loan = borrowAddress(path)
    loan.address.then((address = `blob:${path}`) => isShown && setCreated({ path, address }))
    return () => {
      isShown = false
      loan.giveBack()
    }
  }, [path])
  if (path) return created?.path === path ? created.address : findAddress(path)
  return address || undefined
}
