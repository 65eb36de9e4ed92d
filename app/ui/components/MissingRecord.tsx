import { useReducer } from "react"
import { failureMessage } from "@/foundation"
import { isRefusal, isUnreachable } from "@/platform/http"
import { useAsync } from "../hooks"
import { EmptyData, type EmptyDataProps } from "./EmptyData"
import { ListStatus } from "./ListStatus"

/**
 * Takes the place of a room or a user that isn't stored. Loads the record once more, to tell whether
 * it doesn't exist or couldn't be loaded. The screen shows the record as soon as it is stored.
 */
export const MissingRecord = ({ load, ...notFound }: MissingRecordProps) => {
  const [attempt, reload] = useReducer((count: number) => count + 1, 0)
  const [, failure, isLoading] = useAsync(load, [attempt])
  // There is no such record, or the viewer may not see it.
  if (isRefusal(failure) && !isUnreachable(failure)) return <EmptyData {...notFound} />
  return (
    <ListStatus
      isLoading={isLoading || !failure}
      error={failure ? failureMessage(failure) : undefined}
      onReload={reload}
    />
  )
}

type MissingRecordProps = Pick<EmptyDataProps, "iconName" | "description"> & {
  load: () => Promise<unknown> | undefined
}
