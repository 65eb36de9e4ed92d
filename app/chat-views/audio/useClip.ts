import { useEffect, useState } from "react"
import { useApi } from "@/data/hooks"
import { noop } from "@/foundation"
import { borrowAddress } from "@/platform/files"
import { getMediaDuration } from "@/platform/media"

export type Clip = {
  loading: boolean
  hasFailed: boolean
  /** Where the browser plays it from. */
  address?: string
  /** In whole seconds. */
  duration?: number
  /** Keeps the address after the component has gone, until the function that it gives is called. */
  keep: () => () => void
}

const LOADING: Clip = { loading: true, hasFailed: false, keep: () => noop }

/**
 * Makes a voice message ready to be played. The readable copy lasts as long as the component, or as
 * long as it plays; the encrypted one that it is made from stays, so that the message can be heard
 * again without a network.
 */
export const useClip = ({ url, localUrl }: { url?: string | null; localUrl?: string | null }) => {
  const getDecryptedPath = useApi("getDecryptedPath")
  const deleteFile = useApi("deleteFile")
  const [clip, setClip] = useState(LOADING)
  useEffect(() => {
    let isShown = true
    let release = noop
    const prepare = async (): Promise<Clip> => {
      const path = localUrl ?? (url && (await getDecryptedPath({ file: { url } })))
      if (!path) throw new Error("The clip can't be fetched")
      const loan = borrowAddress(path)
      const keep = shared(() => {
        loan.giveBack()
        // A recording belongs to whoever made it, and may be on its way to the service.
        if (!localUrl) deleteFile(path)
      })
      release = keep()
      const [address, duration] = await Promise.all([loan.address, getMediaDuration(path)])
      return {
        loading: false,
        hasFailed: !address,
        address,
        duration: Math.max(1, Math.ceil(duration / 1000)),
        keep,
      }
    }
    setClip(LOADING)
    prepare()
      .catch(() => ({ ...LOADING, loading: false, hasFailed: true }))
      .then((prepared) => (isShown ? setClip(prepared) : release()))
    return () => {
      isShown = false
      release()
    }
  }, [url, localUrl, getDecryptedPath, deleteFile])
  return clip
}

/** Ends when the last of those who keep it has let go. */
const shared = (end: () => void) => {
  const keepers = new Set<object>()
  return () => {
    const keeper = {}
    keepers.add(keeper)
    return () => {
      if (keepers.delete(keeper) && !keepers.size) end()
    }
  }
}
