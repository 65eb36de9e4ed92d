/*
 * Shows the appointments of one tab in a list that reuses its rows, or a note if there are none.
 * If the highlighted appointment is among them, the list scrolls it to the middle after a delay.
 */
import type { LegendListRef } from "@legendapp/list/react-native"
import { memo, useEffect, useRef } from "react"
import type { Appointment, AppointmentInvite } from "@/data/protocol"
import { noop, SCALE } from "@/foundation"
import { ReusedRow, SteadyList } from "@/platform/lists"
import { EmptyData } from "@/ui"
import { AppointmentCalendarItem } from "./AppointmentCalendarItem"
import { texts } from "./texts"

/** The appointments of a tab. The list scrolls to the highlighted one. */
export const AppointmentList = memo(
  ({ appointments, highlightedId, onPressPayment }: AppointmentListProps) => {
    const list = useRef<LegendListRef>(null)
    // It is -1 without a highlighted id and also when this tab doesn't contain the appointment.
    // Neither scrolls.
    const index = appointments.findIndex(({ id }) => id === highlightedId)
    // Depends on the position and not on the id. If two appointments are added above the
    // highlighted one, its index goes from 3 to 5, and the list scrolls again. When the
    // highlighting ends, the index becomes -1 and the list stays where it is.
    useEffect(() => {
      if (index < 0) return
      // Scrolling ends early when the user touches or leaves the list.
      const timer = setTimeout(
        () => list.current?.scrollToIndex({ index, viewPosition: 0.5 })?.catch(noop),
        SCROLL_DELAY,
      )
      return () => clearTimeout(timer)
    }, [index])
    // This return has to stay below the hooks, because React needs the same hooks in each render,
    // also when the list becomes empty.
    if (!appointments.length) {
      return <EmptyData iconName="calendar" description={texts.emptyAppointment()} />
    }
    return (
      <SteadyList
        ref={list}
        data-testid="appointments"
        data={appointments}
        extraData={highlightedId}
        keyExtractor={({ id }) => id}
        recycleItems
        renderItem={({ item: { id, creatorId } }) => (
          <ReusedRow rowKey={id}>
            <AppointmentCalendarItem
              appointmentId={id}
              creatorId={creatorId}
              isSelected={id === highlightedId}
              onPressPayment={onPressPayment}
            />
          </ReusedRow>
        )}
        estimatedItemSize={ITEM_HEIGHT}
        style={FILLING}
      />
    )
  },
)

type AppointmentListProps = {
  appointments: readonly Appointment[]
  highlightedId?: string
  onPressPayment: (invite: AppointmentInvite) => void
}

/** In ms. By then, the list has faded in. */
const SCROLL_DELAY = 500
/**
 * Only an estimate for rows that haven't been measured yet.
 */
const ITEM_HEIGHT = 300 * SCALE
const FILLING = { flex: 1 }
