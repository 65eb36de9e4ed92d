/*
 * Draws a row with the avatar and name of an appointment's creator above the invite itself. The
 * row is given ids instead of records: describeItem reads the appointment and then its creator,
 * and useLive hands the result to the component.
 */
import { memo } from "react"
import { View } from "react-native"
import { AppointmentInvite, getMemberName } from "@/chat-views/appointments"
import { type Read, useLive } from "@/data/hooks"
import type { AppointmentInvite as Invite } from "@/data/protocol"
import { formatTime, getVerificationStatus, SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Avatar, type StyleBlocks, Text, useStyles } from "@/ui"

/** An appointment in one of the lists, with the user who created it. */
export const AppointmentCalendarItem = memo(
  ({ appointmentId, creatorId, isSelected, onPressPayment }: AppointmentCalendarItemProps) => {
    const [styles] = useStyles([blocks])
    // The appointment can be undefined here. The row is drawn all the same, but without the time
    // of creation.
    const { appointment, name, avatar, isVerified } = useLive(describeItem, appointmentId)
    return (
      <View style={[styles.item, isSelected && styles.selected]}>
        <Avatar
          rounded
          isVerified={isVerified}
          onPress={() => Navigation.navigate("MemberProfile", { id: creatorId })}
          size={40}
          source={{ uri: avatar }}
          title={name}
        />
        <View style={styles.content}>
          <View style={styles.line}>
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            {appointment?.created && (
              <Text style={styles.time}>{formatTime(appointment.created)}</Text>
            )}
          </View>
          <AppointmentInvite appointmentId={appointmentId} onPressPayment={onPressPayment} />
        </View>
      </View>
    )
  },
)

type AppointmentCalendarItemProps = {
  /**
   * The invite below the name gets only this id too, so no record is passed down from the list.
   */
  appointmentId: string
  /**
   * Only used for opening the profile. The name and avatar belong to the creator that is named in
   * the appointment's own record.
   */
  creatorId: string
  /** Highlights the item. */
  isSelected: boolean
  onPressPayment: (invite: Invite) => void
}

/**
 * The order matters, because the second read needs the creator's id from the first. Without an
 * appointment, the user is read with an undefined id, and the name comes from whatever
 * getMemberName returns for that.
 */
const describeItem = (read: Read, id: string) => {
  const appointment = read("getAppointment", { id })
  const creator = read("getUser", { id: appointment?.creatorId, force: true })
  return {
    appointment,
    name: getMemberName(creator),
    avatar: creator?.avatar,
    isVerified: getVerificationStatus(creator),
  }
}

/**
 * The name may take 75% of the line at a SCALE of 1. At 1.5 it would be 112.5%, which is capped at
 * 100%. A long name then fills the line and the time wraps below it, where its automatic margin
 * still keeps it on the right.
 */
const blocks = {
  item: {
    flexDirection: "row",
    gap: 12,
    paddingVertical: 10,
    paddingHorizontal: 18,
    backgroundColor: "#fff",
  },
  selected: { backgroundColor: "rgb(242, 249, 255)" },
  content: { flex: 1, minWidth: 0, gap: 6 },
  line: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 8 },
  name: {
    maxWidth: `${Math.min(75 * SCALE, 100)}%`,
    color: "$darkColor",
    fontSize: "$middleFontSize",
    fontWeight: "bold",
  },
  time: { marginLeft: "auto", color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
