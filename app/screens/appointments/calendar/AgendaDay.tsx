/*
 * Draws one day of the agenda as a row, with the date on the left and either the appointments or a
 * thin line on the right. The list in the agenda reuses a row for other days, so the row keeps no
 * state and derives what it shows from its props and the current day. The heights exported here
 * tell that list how much room a day takes before it is rendered.
 */
import { parseISO } from "date-fns"
import { memo } from "react"
import { View } from "react-native"
import { AppointmentInvite } from "@/chat-views/appointments"
import type { Appointment, AppointmentInvite as Invite } from "@/data/protocol"
import { formatTime, i18n, isPelno, SCALE } from "@/foundation"
import { ReusedRow } from "@/platform/lists"
import { type StyleBlocks, Text, useStyles, useToday } from "@/ui"
import type { Day } from "./buildAgenda"
import { texts } from "./texts"

/** A day of the agenda with its appointments. An empty day is a line. */
export const AgendaDay = memo(({ day, appointmentIds, onPressPayment }: AgendaDayProps) => {
  const [styles] = useStyles([blocks])
  // A day without a time, such as 2027-03-10, is read as local midnight. The Date constructor
  // would take it as midnight in UTC, which is the day before in zones west of it.
  const date = parseISO(day)
  const isToday = date.getTime() === useToday()
  // On other days this is false, which style arrays skip. Today it comes last in the array, so its
  // colour and weight win over those of the number and the weekday.
  const accent = isToday && styles.today
  return (
    <View style={[styles.day, appointmentIds.length === 0 && styles.emptyDay]}>
      <View
        role="heading"
        aria-level={2}
        aria-label={i18n.date(date, FULL_DATE)}
        aria-current={isToday ? "date" : undefined}
        style={styles.date}
      >
        <Text style={[styles.number, accent]}>{date.getDate()}</Text>
        <Text numberOfLines={1} style={[styles.weekday, accent]}>
          {i18n.date(date, WEEKDAY)}
        </Text>
      </View>
      <View style={styles.appointments}>
        {appointmentIds.map((id, position) => (
          // The list reuses the elements of a day for another one.
          // biome-ignore lint/suspicious/noArrayIndexKey: keeps the elements
          <ReusedRow key={position} rowKey={id}>
            <AppointmentInvite
              appointmentId={id}
              avatarSize={24}
              inviteStyles={blocks.card}
              onlyAnotherMember
              onPressPayment={onPressPayment}
              showCalendarIcon={false}
              timeInterval={formatInterval}
              withPatientDescription
            />
          </ReusedRow>
        ))}
        {appointmentIds.length === 0 && <View style={[styles.line, isToday && styles.todayLine]} />}
      </View>
    </View>
  )
})

type AgendaDayProps = Day & { onPressPayment: (invite: Invite) => void }

/**
 * The list takes this as the exact height of an empty day and doesn't measure it, so the style of
 * the empty day has to set the same value.
 */
export const EMPTY_DAY_HEIGHT = 68 * SCALE
/** The height of a day with one appointment. */
export const USUAL_DAY_HEIGHT = 180 * SCALE

/**
 * An appointment that lacks either of the two times is shown as lasting all day.
 */
const formatInterval = ({ since, till }: Appointment): string =>
  since && till ? `${formatTime(since)} - ${formatTime(till)}` : texts.allDay()

const FULL_DATE = { dateStyle: "full" } as const
const WEEKDAY = { weekday: "short" } as const
const ACCENT = isPelno ? "$primaryColor" : "$vividBlueColor"

/**
 * Only a part of the date column grows with the text: it is 64 wide at a SCALE of 1, and 81 at
 * 1.5. The line of an empty day starts at half of the row's height, so at 34 of 68.
 */
const blocks = {
  day: { flexDirection: "row" },
  emptyDay: { height: EMPTY_DAY_HEIGHT },
  date: { width: 30 + 34 * SCALE, alignItems: "center", paddingTop: 12 },
  number: { color: "$neutralColor", fontSize: 26, fontWeight: "300" },
  weekday: { color: "$neutralColor", fontSize: "$tinyFontSize" },
  today: { color: ACCENT, fontWeight: "bold" },
  appointments: { flex: 1, minWidth: 0, marginLeft: 12, marginRight: 18, gap: 12 },
  card: {
    paddingTop: 16 * SCALE,
    paddingBottom: 18,
    // Large texts need the space more.
    paddingHorizontal: 24 / SCALE,
    borderWidth: 0,
    backgroundColor: "#fff",
  },
  line: { height: 1, marginTop: EMPTY_DAY_HEIGHT / 2, backgroundColor: "$neutralLighterColor" },
  todayLine: { backgroundColor: ACCENT },
} satisfies StyleBlocks
