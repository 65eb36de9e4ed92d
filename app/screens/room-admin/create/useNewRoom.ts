import { useGetViewer } from "@/data/hooks"
import { canCreateOffice } from "@/data/permissions"
import { isYulp, RoomType } from "@/foundation"
import type { Routes } from "@/platform/navigation"
import { useNavigation, useRouteParameters } from "@/platform/navigation"

type Values = Routes["RoomAdd"]

/** The room as the user has described it so far, with the defaults for everything else. */
export type NewRoom = Values & Required<Pick<Values, "type" | "opened" | "isOfficial">>

export type ChangeRoom = (changes: Values) => void

/** The values are the parameters of the screen's route. `WizardStep` explains why. */
export const useNewRoom = () => {
  const values = useRouteParameters("RoomAdd")
  const navigation = useNavigation()
  const { data: viewer } = useGetViewer(false)
  const canBeOffice = Boolean(viewer && canCreateOffice({ viewer }))
  const {
    type = isYulp ? RoomType.DIRECT : RoomType.CHANNEL,
    opened = !canBeOffice,
    isOfficial = false,
  } = values
  const { name, description, image, members } = values
  return {
    hasInput: Boolean(name || description || image || members?.length),
    room: { ...values, type, opened, isOfficial } satisfies NewRoom,
    // `Navigation.setParams` would change the screen on top, which may be another one by now.
    change: (changes: Values) => navigation?.setParams(changes),
    canBeOffice,
  }
}
