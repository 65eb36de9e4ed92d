import { useApi } from "@/data/hooks"
import { MissingRecord } from "@/ui"
import { texts } from "./info/texts"

/** Takes the place of a room that was closed, that the viewer may not see, or that is still missing. */
export const UnknownRoom = ({ id }: { id: string }) => {
  const syncRoom = useApi("syncRoom")
  return (
    <MissingRecord
      iconName="my-groups-filled"
      description={texts.emptyWarn()}
      load={() => syncRoom({ id })}
    />
  )
}
