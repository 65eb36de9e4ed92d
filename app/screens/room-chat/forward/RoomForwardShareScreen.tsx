import { useEffect, useRef, useState } from "react"
import { useGetRooms, useHasSynced } from "@/data/hooks"
import { common, errorAlert } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import { readSharePayload } from "@/platform/sharedFiles"
import { EmptyData } from "@/ui"
import type { Forwarded } from "./deliver"
import { ForwardFrame } from "./ForwardFrame"
import { ForwardMessage } from "./ForwardMessage"
import { readShared } from "./readShared"
import { deleteShared } from "./sharedFiles"

/** Sends what another application has shared with the client. */
export const RoomForwardShareScreen = () => {
  const { data } = useRouteParameters("Share")
  return <Share key={data} data={data} />
}

const Share = ({ data }: { data: string }) => {
  const shared = useShared(data)
  const hasSynced = useHasSynced()
  const { data: rooms } = useGetRooms({})
  // After a reload, for example, the files no longer exist.
  if (shared && !shared.message) {
    return (
      <ForwardFrame>
        <EmptyData iconName="file" description={common.errorOpenFile()} />
      </ForwardFrame>
    )
  }
  if (!hasSynced || !shared?.message || !rooms) return <ForwardFrame />
  return <ForwardMessage isShareExt messages={[shared.message]} rooms={rooms} />
}

/**
 * The message with everything that was shared, if there is anything. Its files are deleted when the
 * screen closes.
 */
const useShared = (data: string): Shared | undefined => {
  const [shared, setShared] = useState<Shared>()
  const reading = useRef<Promise<Shared>>(undefined)
  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    reading.current ??= read(data)
    reading.current.then(setShared)
    return () => {
      isOpen.current = false
      // In strict mode, React mounts a component twice. Only delete the files if it stays unmounted.
      setTimeout(async () => {
        if (!isOpen.current) deleteShared((await reading.current)?.message?.content?.attachments)
      })
    }
  }, [data])
  return shared
}

const read = async (data: string): Promise<Shared> => {
  const shared = await readShared(readSharePayload(data))
  if (shared.message && !shared.isComplete) errorAlert({ body: common.errorOpenFile() })
  return shared
}

type Shared = { message?: Forwarded }
