import { LegendList, type LegendListRef } from "@legendapp/list/react-native"
import { parseISO } from "date-fns"
import { useEffect, useMemo, useRef, useState } from "react"
import { useGetAppointments } from "@/data/hooks"
import type { Appointment, AppointmentInvite } from "@/data/protocol"
import { AnimatedView, useToday } from "@/ui"
import { useDebouncedCallback, useLocale } from "@/ui/hooks"
import { AgendaDay, EMPTY_DAY_HEIGHT, USUAL_DAY_HEIGHT } from "./AgendaDay"
import { type Agenda as AgendaData, atTimeOf, buildAgenda, toDay } from "./buildAgenda"
import { MonthView } from "./MonthView"

/** The appointments of all days, in a list that opens at today. */
export const Agenda = ({ selectedDay, setSelectedDay, focused, onPressPayment }: AgendaProps) => {
  const locale = useLocale()
  const today = useToday()
  const { days, dots } = useAgenda(today)
  const list = useRef<LegendListRef>(null)
  const indexOf = (date: Date) => {
    const wanted = toDay(date)
    return days.findIndex(({ day }) => day === wanted)
  }
  const select = (day: string) => setSelectedDay(atTimeOf(day, new Date()).toISOString())
  const selectLater = useDebouncedCallback(select, SCROLL_END_DELAY)
  const [drawDistance, drawMore] = useDrawDistance()
  // An animation would report all days on the way.
  const show = (date: Date) =>
    void list.current?.scrollToIndex({ index: indexOf(date), animated: false })
  const showAgain = useDebouncedCallback(show, MONTH_CLOSED)
  return (
    <AnimatedView
      animation={focused ? "fadeIn" : "fadeOut"}
      duration={600}
      inert={!focused}
      style={FILLING}
    >
      <MonthView
        dots={dots}
        lastDay={parseISO(days.at(-1)!.day)}
        onPick={(date) => {
          select(toDay(date))
          show(date)
          // While the month closes, the list grows, which can move its last days.
          showAgain(date)
        }}
        selectedDay={selectedDay ? parseISO(selectedDay) : new Date(today)}
      />

      <LegendList
        ref={list}
        data-testid="agenda"
        data={days}
        extraData={locale}
        recycleItems
        keyExtractor={({ day }) => day}
        renderItem={({ item }) => <AgendaDay {...item} onPressPayment={onPressPayment} />}
        initialScrollIndex={indexOf(new Date(today))}
        // The list estimates heights per type. With only one type, it would open a day too early.
        getItemType={({ appointmentIds }) => String(appointmentIds.length)}
        getFixedItemSize={({ appointmentIds }) =>
          appointmentIds.length ? undefined : EMPTY_DAY_HEIGHT
        }
        // Without space below them, the last days couldn't reach the top.
        anchoredEndSpace={{ anchorIndex: days.length - 1 }}
        estimatedItemSize={USUAL_DAY_HEIGHT}
        drawDistance={drawDistance}
        onReady={drawMore}
        onFirstVisibleItemChanged={({ item }) => selectLater(item.day)}
        style={FILLING}
      />
    </AnimatedView>
  )
}

export type AgendaProps = {
  /** In ISO 8601. */
  selectedDay?: string
  /** Called with the selected day at the current time of the day. */
  setSelectedDay: (day: string) => void
  /** Whether the agenda is visible. */
  focused: boolean
  onPressPayment: (invite: AppointmentInvite) => void
}

/**
 * How far the agenda is rendered outside of the screen, in points. Fast scrolling needs a lot, but at
 * first only the visible days are rendered, so that they appear sooner. The others follow in steps, so
 * that the screen can answer taps in between.
 */
const useDrawDistance = (): [distance: number, drawMore: () => void] => {
  const [distance, setDistance] = useState(0)
  const drawMore = useDebouncedCallback(() => setDistance(distance + 500), SCROLL_END_DELAY)
  useEffect(() => {
    if (distance > 0 && distance < 2500) drawMore()
  }, [distance, drawMore])
  return [distance, drawMore]
}

const useAgenda = (today: number): AgendaData => {
  const { data: appointments = NONE } = useGetAppointments({})
  const previous = useRef<AgendaData>(undefined)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each day, the agenda grows by one day
  const agenda = useMemo(
    () => buildAgenda(appointments, new Date(), previous.current),
    [appointments, today],
  )
  previous.current = agenda
  return agenda
}

const NONE: readonly Appointment[] = []

/** In ms. The day is reported once the list rests, so that scrolling renders nothing else. */
const SCROLL_END_DELAY = 150

/** In ms. By then, the month view has closed after the user has picked a day. */
const MONTH_CLOSED = 350

const FILLING = { flex: 1 }
