import { useApi } from "@/data/hooks"
import { MissingRecord } from "@/ui"
import { messages } from "./info/messages"

/** Takes the place of a room that was closed, that the viewer may not see, or that is still missing. */
export const UnknownRoom = ({ id }: { id: string }) => {
  const syncRoom = useApi("syncRoom")
  return (
    <MissingRecord
      iconName="my-groups-filled"
      description={messages.emptyWarn()}
      load={() => syncRoom({ id })}
    />
  )
}
