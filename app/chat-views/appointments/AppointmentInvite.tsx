import type { ReactNode } from "react"
import { View } from "react-native"
import { useGetAppointment, useGetAppointments, useGetViewer } from "@/data/hooks"
import type { AppointmentInvite as Invite, User } from "@/data/protocol"
import {
  AppointmentPaymentState,
  AppointmentRepeatType,
  AppointmentState,
  formatDay,
  formatTime,
  i18n,
  SCALE,
  shouldUpdateCollection,
  shouldUpdateObject,
  UserRole,
} from "@/foundation"
import { Icon, Loader, type StyleBlocks, type StyleOverride, Text, useStyles } from "@/ui"
import { RenderedSeparator } from "@/ui/rows"
import { AppointmentInviteMenu } from "./AppointmentInviteMenu"
import { AppointmentInviteStatus } from "./AppointmentInviteStatus"
import { AppointmentInviteContactMember, AppointmentInviteUserMember } from "./MemberLine"
import { messages } from "./messages"

/** Shows an appointment: date, doctor, invited user, price and the status of the invitation. */
export const AppointmentInvite = ({
  appointmentId,
  onPressPayment,
  showSubtitle = false,
  showCalendarIcon = true,
  avatarSize,
  onlyAnotherMember = false,
  withPatientDescription = false,
  timeInterval,
  inviteStyles,
}: AppointmentInviteProps) => {
  const [styles] = useStyles([blocks, { inviteStyles }])
  const { data: viewer } = useGetViewer(hasNewRecipient)
  const result = useGetAppointment({ id: String(appointmentId) })
  const { data: appointment } = result
  const { appointmentDate, chainId, ownerId, invites, isPatientFee } = appointment ?? {}
  const { data: unpaid = [] } = useGetAppointments(
    {
      chainId: chainId ?? "",
      fromDate: appointmentDate,
      paymentState: AppointmentPaymentState.PAID,
      conditionInvite: { paymentState: "!=" },
    },
    hasNewLength,
  )
  const invite = invites?.[0]
  if (appointment?.state === AppointmentState.DELETED)
    return <Text style={styles.text}>{messages.deletedText()}</Text>
  if (!appointment || !invite) {
    // The service answers without the appointment if the viewer has no access to it any more.
    if (!result.loading && !result.error)
      return <Text style={styles.text}>{messages.deletedText()}</Text>
    return (
      <View style={[styles.card, styles.awaited]}>
        <Loader />
      </View>
    )
  }

  const { since, created, details, repeatType, price, currency, providerFee, appFee } = appointment
  const isLastAppointment = Boolean(chainId) && unpaid.length <= 1
  const isOwner = ownerId === viewer?.id
  const isInvited = invite.invitedUserId
    ? invite.invitedUserId === viewer?.id
    : invite.invitedUserPhone === viewer?.recipient
  const repetition = describeRepetition(repeatType, appointmentDate)
  return (
    <View style={styles.box}>
      {showSubtitle && (
        <View style={[styles.line, styles.wrapping]}>
          <Text style={styles.subtitle}>{messages.creationText()}</Text>
          {created && <Text style={styles.time}>{formatTime(created)}</Text>}
        </View>
      )}
      <View style={[styles.card, styles.inviteStyles]}>
        {showCalendarIcon && <Icon color="$primaryColor" name="calendar-filled" size={28} />}
        <View style={styles.content}>
          <View style={styles.line}>
            {timeInterval ?? (
              <View>
                {appointmentDate && <Text style={styles.date}>{formatDay(appointmentDate)}</Text>}
                {since && <Text style={styles.date}>{formatTime(since)}</Text>}
              </View>
            )}
            {isOwner && invite.paymentState !== AppointmentPaymentState.PAID && (
              <AppointmentInviteMenu
                chainId={chainId}
                isLastAppointment={isLastAppointment}
                appointmentId={appointment.id}
              />
            )}
          </View>
          {repetition && <Text style={styles.repetition}>{repetition}</Text>}
          {!(onlyAnotherMember && isOwner) && (
            <AppointmentInviteUserMember avatarSize={avatarSize} isDoctor userId={ownerId} />
          )}
          {!(onlyAnotherMember && isInvited) && (
            <Invitee
              invite={invite}
              avatarSize={avatarSize}
              withPatientDescription={withPatientDescription}
            />
          )}
          {details ? <Text style={styles.text}>{details}</Text> : null}
          <RenderedSeparator />
          <AppointmentInviteStatus
            price={price}
            currency={currency}
            chainId={chainId}
            isLastAppointment={isLastAppointment}
            fees={isPatientFee ? (providerFee ?? 0) + (appFee ?? 0) : undefined}
            inviteId={invite.id}
            onPressPayment={() => onPressPayment(invite)}
            role={isOwner ? UserRole.DOCTOR : UserRole.PATIENT}
          />
        </View>
      </View>
    </View>
  )
}

export type AppointmentInviteProps = {
  appointmentId: string | number
  onPressPayment: (invite: Invite) => void
  /** Shows a line with the creation time above the card. */
  showSubtitle?: boolean
  showCalendarIcon?: boolean
  avatarSize?: number
  /** Hides the viewer. */
  onlyAnotherMember?: boolean
  withPatientDescription?: boolean
  /** Replaces the date and time. */
  timeInterval?: ReactNode
  inviteStyles?: StyleOverride
}

const hasNewRecipient = shouldUpdateObject<User>(["recipient"])
const hasNewLength = shouldUpdateCollection(["insertions", "deletions"])

const Invitee = ({
  invite: { invitedUserId, invitedUserPhone },
  ...rest
}: { invite: Invite } & Pick<AppointmentInviteProps, "avatarSize" | "withPatientDescription">) =>
  invitedUserId ? (
    <AppointmentInviteUserMember {...rest} userId={invitedUserId} />
  ) : (
    <AppointmentInviteContactMember {...rest} contactPhone={invitedUserPhone ?? ""} />
  )

const describeRepetition = (
  type?: AppointmentRepeatType | null,
  date = new Date(),
): string | undefined => {
  const weekDay = () => i18n.date(date, { weekday: "long" })
  switch (type) {
    case AppointmentRepeatType.DAY:
      return messages.repeatEveryDay()
    case AppointmentRepeatType.WEEK:
      return messages.repeatEveryWeek({ weekDay: weekDay() })
    case AppointmentRepeatType.TWO_WEEK:
      return messages.repeatEveryTwoWeek({ weekDay: weekDay() })
  }
}

const blocks = {
  box: { gap: 6 },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 8 },
  wrapping: { flexWrap: "wrap" },
  subtitle: { color: "$darkColor", fontSize: "$middleFontSize" },
  time: { marginLeft: "auto", color: "$neutralColor", fontSize: "$tinyFontSize" },
  card: {
    flexDirection: "row",
    flexWrap: "wrap",
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderColor: "$neutralLighterColor",
    borderRadius: 2,
  },
  awaited: { height: 300 },
  // Wraps below the icon with a large text size.
  content: { flexGrow: 1, flexShrink: 1, flexBasis: 150 * SCALE, minWidth: 0, gap: 8 },
  date: { color: "$secondaryColor", fontSize: "$middleFontSize", fontWeight: "bold" },
  repetition: {
    alignSelf: "flex-start",
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderRadius: 12,
    backgroundColor: "$neutralLightestColor",
    color: "$neutralColor",
    fontSize: "$smallFontSize",
  },
  text: { color: "$darkColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
