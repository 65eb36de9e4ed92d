import { useEffect, useState } from "react"
import { useApi } from "@/data/hooks"
import { borrowAddress } from "@/platform/files"
import { getMediaDuration } from "@/platform/media"

type Clip = {
  loading: boolean
  hasFailed: boolean
  /** Where the browser plays it from. */
  address?: string
  /** In whole seconds. */
  duration?: number
}

const LOADING: Clip = { loading: true, hasFailed: false }

/**
 * Makes a voice message ready to be played. The readable copy lasts as long as the component; the
 * encrypted one that it is made from stays, so that the message can be heard again without a
 * network.
 */
export const useClip = ({ url, localUrl }: { url?: string | null; localUrl?: string | null }) => {
  const getDecryptedPath = useApi("getDecryptedPath")
  const deleteFile = useApi("deleteFile")
  const [clip, setClip] = useState(LOADING)
  useEffect(() => {
    let isShown = true
    let release = () => {}
    const prepare = async (): Promise<Clip> => {
      const path = localUrl ?? (url && (await getDecryptedPath({ file: { url } })))
      if (!path) throw new Error("The clip can't be fetched")
      const loan = borrowAddress(path)
      release = () => {
        loan.giveBack()
        // A recording belongs to whoever made it, and may be on its way to the service.
        if (!localUrl) deleteFile(path)
      }
      const [address, duration] = await Promise.all([loan.address, getMediaDuration(path)])
      return {
        loading: false,
        hasFailed: !address,
        address,
        duration: Math.max(1, Math.ceil(duration / 1000)),
      }
    }
    setClip(LOADING)
    prepare()
      .catch(() => ({ loading: false, hasFailed: true }))
      .then((prepared) => (isShown ? setClip(prepared) : release()))
    return () => {
      isShown = false
      release()
    }
  }, [url, localUrl, getDecryptedPath, deleteFile])
  return clip
}
