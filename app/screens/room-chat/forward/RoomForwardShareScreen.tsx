import { useEffect, useRef, useState } from "react"
import { useGetRooms, useRouteParameters } from "@/data/hooks"
import { common, errorAlert } from "@/foundation"
import { readSharePayload } from "@/platform/sharedFiles"
import type { Forwarded } from "./deliver"
import { ForwardFrame } from "./ForwardFrame"
import { ForwardMessage } from "./ForwardMessage"
import { readShared } from "./readShared"
import { deleteShared } from "./sharedFiles"
import { useHasSynced } from "./useHasSynced"

/** Sends what another application has shared with the client. */
export const RoomForwardShareScreen = () => {
  const { data } = useRouteParameters("Share")
  return <Share key={data} data={data} />
}

const Share = ({ data }: { data: string }) => {
  const message = useShared(data)
  const hasSynced = useHasSynced()
  const { data: rooms } = useGetRooms({})
  if (!hasSynced || !message || !rooms) return <ForwardFrame />
  return <ForwardMessage isShareExt messages={[message]} rooms={rooms} />
}

/** The message with everything that was shared. Its files are deleted when the screen closes. */
const useShared = (data: string): Forwarded | undefined => {
  const [message, setMessage] = useState<Forwarded>()
  const reading = useRef<Promise<Forwarded | undefined>>(undefined)
  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    reading.current ??= read(data)
    reading.current.then(setMessage)
    return () => {
      isOpen.current = false
      // In strict mode, React mounts a component twice. Only delete the files if it stays unmounted.
      setTimeout(async () => {
        if (!isOpen.current) deleteShared((await reading.current)?.content?.attachments)
      })
    }
  }, [data])
  return message
}

const read = async (data: string) => {
  const { message, isComplete } = await readShared(readSharePayload(data))
  if (!isComplete) errorAlert({ body: common.errorOpenFile() })
  return message
}
