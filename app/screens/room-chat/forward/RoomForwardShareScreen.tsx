import { useEffect, useMemo, useState } from "react"
import { useGetRooms, useRouteParameters, useSynced } from "@/data/hooks"
import { deleteSharedFile } from "@/platform/sharedFiles"
import type { Forwarded } from "./deliver"
import { ForwardFrame } from "./ForwardFrame"
import { ForwardMessage } from "./ForwardMessage"
import { describeShared, readSharePayload } from "./sharePayload"

/** Sends what another application has shared. */
export const RoomForwardShareScreen = () => {
  const { data } = useRouteParameters("Share")
  const items = useMemo(() => readSharePayload(data), [data])
  const [message, setMessage] = useState<Forwarded>()
  const isSynced = useSynced()
  const { data: rooms } = useGetRooms({})

  useEffect(() => {
    let isShown = true
    describeShared(items).then((described) => isShown && setMessage(described), console.warn)
    return () => {
      isShown = false
      for (const { value } of items) deleteSharedFile(value).catch(console.warn)
    }
  }, [items])

  if (!isSynced || !message || !rooms) return <ForwardFrame />
  return <ForwardMessage isShareExt messages={[message]} rooms={rooms} />
}
