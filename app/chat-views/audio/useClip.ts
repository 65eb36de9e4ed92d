import { useEffect, useReducer, useState } from "react"
import { useApi } from "@/data/hooks"
import { noop } from "@/foundation"
import { borrowAddress } from "@/platform/files"
import { readMediaDuration } from "@/platform/media"
import { useRetry } from "@/platform/network"

export type Clip = {
  loading: boolean
  hasFailed: boolean
  /** The address from which the browser plays the clip. */
  address?: string
  /** In whole seconds. */
  duration?: number
  /** Keeps the file after the component is unmounted, until the returned function is called. */
  keep: () => () => void
}

const LOADING: Clip = { loading: true, hasFailed: false, keep: () => noop }

/**
 * Prepares a voice message for playback. The decrypted copy is deleted when the component is
 * unmounted or the playback has ended. The encrypted copy is kept for playing the message offline.
 */
export const useClip = ({ url, localUrl }: { url?: string | null; localUrl?: string | null }) => {
  const getDecryptedPath = useApi("getDecryptedPath")
  const deleteFile = useApi("deleteFile")
  const [clip, setClip] = useState(LOADING)
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: prepare the clip again at each attempt
  useEffect(() => {
    let isShown = true
    let release = noop
    const prepare = async (): Promise<Clip> => {
      const path = localUrl ?? (url && (await getDecryptedPath({ file: { url } })))
      if (!path) throw new Error("The clip can't be fetched")
      const loan = borrowAddress(path)
      const keep = shared(() => {
        loan.giveBack()
        // A local recording belongs to the caller, and may still be uploading.
        if (!localUrl) deleteFile(path)
      })
      release = keep()
      const [address, duration] = await Promise.all([loan.address, readMediaDuration(path)])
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
  }, [url, localUrl, attempt, getDecryptedPath, deleteFile])
  useRetry(clip.hasFailed, tryAgain)
  return clip
}

/** Counts the users of a resource. Calls `end` when the last one has released it. */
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
