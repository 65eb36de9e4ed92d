import { differenceInCalendarMonths } from "date-fns"
import { memo } from "react"
import { useGetViewer } from "@/data/hooks"
import { canOfferAppointments } from "@/data/permissions"
import { common } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { Icon, type StyleBlocks, type StyleOverride, TitleHeader } from "@/ui"
import { texts } from "./texts"

/** The title of the calendar, and a button for creating an appointment on the selected day. */
export const AppointmentCalendarHeader = memo(
  ({ selectedDay, containerStyle }: AppointmentCalendarHeaderProps) => {
    const { data: viewer } = useGetViewer(false)
    const create = () => {
      dismissKeyboard()
      const isSoon =
        selectedDay && differenceInCalendarMonths(selectedDay, new Date()) <= MAX_MONTHS
      Navigation.navigate("AppointmentCreate", {
        doctorId: viewer?.id,
        ...(isSoon && { startDay: selectedDay }),
      })
    }
    return (
      <TitleHeader
        title={texts.appointment()}
        containerStyle={containerStyle}
        rightComponent={
          canOfferAppointments({ viewer }) ? (
            <Icon
              accessibilityLabel={common.create()}
              color="$toolbarColor"
              containerStyle={blocks.create}
              name="plus-square"
              onPress={create}
              size={19}
            />
          ) : undefined
        }
        testID="appointment_calendar_header"
      />
    )
  },
)

type AppointmentCalendarHeaderProps = {
  /** In ISO 8601. */
  selectedDay?: string
  containerStyle?: StyleOverride
}

/** Usually the last month of the agenda. Later days are too far away for a new appointment. */
const MAX_MONTHS = 13

const blocks = {
  create: { padding: 14 },
} satisfies StyleBlocks
