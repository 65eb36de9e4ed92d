/*
 * Shows the agenda in the tab ALL and a list of appointments in each other tab. The screen holds
 * what its parts share: the tab, the selected day and the invite to be paid. The agenda stays
 * mounted below the lists and so keeps its position, while a list is mounted anew for each tab.
 * Pressing a payment in either of them sets the invite, which shows the payment until it is hidden
 * again.
 */
import { useEffect, useState } from "react"
import { StyleSheet, View } from "react-native"
import { useApi, useGetAppointmentLists } from "@/data/hooks"
import type { AppointmentInvite } from "@/data/protocol"
import { PaymentType } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useNavigation, useRouteParameters } from "@/platform/navigation"
import { Payment } from "@/screens/payment"
import { FadeInView, Screen, type StyleBlocks, useStyles, useToday } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { Agenda } from "./Agenda"
import { AppointmentCalendarHeader } from "./AppointmentCalendarHeader"
import { AppointmentList } from "./AppointmentList"
import { type Tab, Tabs } from "./Tabs"

/** All appointments of the user: an agenda, and lists by state. */
export const AppointmentCalendarScreen = () => {
  const [styles] = useStyles([blocks])
  const { appointmentId } = useRouteParameters("AppointmentCalendar")
  const [tab, setTab] = useState<Tab>("ALL")
  // Undefined until the agenda reports a day or the user picks one. Until then, the month view
  // shows today, and a new appointment is created without a start day.
  const [selectedDay, setSelectedDay] = useState<string>()
  const [invite, setInvite] = useState<AppointmentInvite>()
  const lists = useGetAppointmentLists(useToday())
  useSync()
  // The time only runs in a tab whose list contains the appointment. In the others, the parameter
  // is kept, so that the appointment is still highlighted when the user gets to the right tab.
  useHighlight(lists[tab].some(({ id }) => id === appointmentId) ? appointmentId : undefined, tab)
  return (
    <Screen testID="appointment_calendar_screen">
      <AppointmentCalendarHeader selectedDay={selectedDay} />
      <Tabs
        activeTab={tab}
        awaitingCount={lists.AWAITING_PAYMENT.length}
        count={lists.ALL.length}
        onPress={setTab}
      />
      <View style={styles.content}>
        <Agenda
          focused={tab === "ALL"}
          onPressPayment={setInvite}
          selectedDay={selectedDay}
          setSelectedDay={setSelectedDay}
        />
        {tab !== "ALL" && (
          <FadeInView key={tab} duration={600} style={styles.list}>
            <AppointmentList
              appointments={lists[tab]}
              highlightedId={appointmentId}
              onPressPayment={setInvite}
            />
          </FadeInView>
        )}
      </View>
      <Payment
        paymentType={PaymentType.AppointmentInvite}
        invite={invite}
        isVisible={Boolean(invite)}
        onHide={() => setInvite(undefined)}
      />
    </Screen>
  )
}

/** Fetches what has changed while the client was closed. */
const useSync = () => {
  const syncAppointments = useApi("syncAppointments")
  useEffect(() => {
    syncAppointments().catch(ignoreUnreachable("fetch the appointments"))
  }, [syncAppointments])
}

/** Ends the highlighting of an appointment by removing it from the parameters of the screen. */
const useHighlight = (appointmentId: string | undefined, tab: Tab) => {
  // Read through a ref, so that a new navigation object doesn't start the time again.
  const navigation = useLatest(useNavigation())
  // biome-ignore lint/correctness/useExhaustiveDependencies: each tab highlights for the full time
  useEffect(() => {
    // Also the end of the cycle: once the timer has removed the parameter, the effect runs again
    // without an id and stops here.
    if (!appointmentId) return
    const timer = setTimeout(
      () => navigation.current?.setParams({ appointmentId: undefined }),
      HIGHLIGHT_DURATION,
    )
    // If the user changes to another tab with the appointment after 1000 ms, the old timer is
    // dropped, and that tab highlights for the full 1500 ms.
    return () => clearTimeout(timer)
  }, [appointmentId, tab, navigation])
}

/** In ms. */
const HIGHLIGHT_DURATION = 1500

/**
 * The list covers the agenda, which is still there. Without a background, the agenda would shine
 * through while it fades out.
 */
const blocks = {
  content: { flex: 1 },
  list: { ...StyleSheet.absoluteFill, backgroundColor: "#fff" },
} satisfies StyleBlocks
