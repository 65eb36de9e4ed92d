/*
 * Draws one appointment as a card that follows the stored data and treats the viewer as doctor or
 * patient. A live read joins the appointment with its first invite and the names of both people;
 * as long as it yields nothing, a placeholder component requests the appointment and shows a
 * loader or the text for deleted ones. The card itself changes nothing: deleting happens in its
 * menu, answering in its status rows, and a press on the pay button goes to the caller together
 * with the invite.
 */
import { View } from "react-native"
import { type Read, useApi, useGetAppointment, useLive } from "@/data/hooks"
import type { Appointment, AppointmentInvite as Invite } from "@/data/protocol"
import {
  AppointmentPaymentState,
  AppointmentRepeatType,
  AppointmentState,
  formatDay,
  formatTime,
  i18n,
  SCALE,
  UserRole,
} from "@/foundation"
import { Icon, Loader, type StyleBlocks, type StyleOverride, Text, useStyles } from "@/ui"
import { AppointmentInviteMenu } from "./AppointmentInviteMenu"
import { AppointmentInviteStatus } from "./AppointmentInviteStatus"
import {
  AppointmentInviteContactMember,
  AppointmentInviteMember,
  getMemberName,
} from "./MemberLine"
import { texts } from "./texts"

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
  const viewer = useApi("getCurrentUser")()
  const shown = useLive(describeAppointment, String(appointmentId))
  // The hooks of this component stand above this line, because React needs the same hooks in each
  // render and the returns below depend on data.
  if (!shown) return <MissingAppointment id={String(appointmentId)} />

  const { appointment, invite, ownerName, ownerAvatar, invitedName, invitedAvatar } = shown
  const { id, ownerId, appointmentDate, since, created, details } = appointment
  const { invitedUserId, invitedUserPhone } = invite
  if (appointment.state === AppointmentState.DELETED)
    return <Text style={styles.text}>{texts.deletedText()}</Text>
  const isOwner = ownerId === viewer?.id
  // The user id decides if there is one; the phone number is compared only for an invite without
  // an id.
  const isInvited = invitedUserId
    ? invitedUserId === viewer?.id
    : invitedUserPhone === viewer?.recipient
  const repetition = describeRepetition(appointment.repeatType, appointmentDate)
  // Built once for both frames below. With `onlyAnotherMember`, the owner sees just the invited
  // person and the invited person just the doctor, while a viewer who is neither still sees both.
  // Whoever isn't the owner gets the patient's role in the status rows. The menu goes away once
  // the invite is paid.
  const content = (
    <>
      <View style={styles.line}>
        <Text style={styles.date}>
          {timeInterval?.(appointment) ??
            [formatDay(appointmentDate), since && formatTime(since)].filter(Boolean).join("\n")}
        </Text>
        {isOwner && invite.paymentState !== AppointmentPaymentState.PAID && (
          <AppointmentInviteMenu appointmentId={id} />
        )}
      </View>
      {repetition && <Text style={styles.repetition}>{repetition}</Text>}
      {!(onlyAnotherMember && isOwner) && (
        <AppointmentInviteMember
          name={ownerName}
          avatar={ownerAvatar}
          userId={ownerId}
          avatarSize={avatarSize}
          isDoctor
        />
      )}
      {!(onlyAnotherMember && isInvited) &&
        (invitedUserId ? (
          <AppointmentInviteMember
            name={invitedName}
            avatar={invitedAvatar}
            userId={invitedUserId}
            avatarSize={avatarSize}
            withPatientDescription={withPatientDescription}
          />
        ) : (
          <AppointmentInviteContactMember
            key={invitedUserPhone}
            contactPhone={invitedUserPhone ?? ""}
            avatarSize={avatarSize}
            withPatientDescription={withPatientDescription}
          />
        ))}
      {details ? <Text style={styles.text}>{details}</Text> : null}
      <AppointmentInviteStatus
        appointment={appointment}
        invite={invite}
        onPressPayment={() => onPressPayment(invite)}
        role={isOwner ? UserRole.DOCTOR : UserRole.PATIENT}
      />
    </>
  )
  // `inviteStyles` comes last in both frames, so the caller's values win over those of the card.
  const card = showCalendarIcon ? (
    <View style={[styles.card, styles.withIcon, styles.inviteStyles]}>
      <Icon color="$primaryColor" name="calendar-filled" size={28} />
      <View style={styles.content}>{content}</View>
    </View>
  ) : (
    <View style={[styles.card, styles.inviteStyles]}>{content}</View>
  )
  if (!showSubtitle) return card
  return (
    <View style={styles.box}>
      <View style={[styles.line, styles.wrapping]}>
        <Text style={styles.subtitle}>{texts.creationText()}</Text>
        {created && <Text style={styles.time}>{formatTime(created)}</Text>}
      </View>
      {card}
    </View>
  )
}

export type AppointmentInviteProps = {
  /**
   * Turned into a string before it is looked up, so 12 and "12" show the same appointment.
   */
  appointmentId: string | number
  onPressPayment: (invite: Invite) => void
  /** Shows a line with the creation time above the card. */
  showSubtitle?: boolean
  showCalendarIcon?: boolean
  /**
   * Without it, the member lines use their own default of 40.
   */
  avatarSize?: number
  /** Hides the viewer. */
  onlyAnotherMember?: boolean
  /**
   * Concerns the invited person only; the doctor's line names its role either way.
   */
  withPatientDescription?: boolean
  /** Returns a text that replaces the date and time. */
  timeInterval?: (appointment: Appointment) => string
  inviteStyles?: StyleOverride
}

/**
 * Runs within `useLive`. Only the first invite counts, and without an appointment or an invite the
 * result is undefined. A user who can't be read doesn't hold the card back: the name is then empty
 * and the avatar undefined.
 */
const describeAppointment = (read: Read, id: string) => {
  const appointment = read("getAppointment", { id })
  const invite = read("getAppointmentInvite", { id: appointment?.invites[0]?.id })
  if (!appointment || !invite) return undefined
  const owner = read("getUser", { id: appointment.ownerId })
  const invited = read("getUser", { id: invite.invitedUserId })
  return {
    appointment,
    invite,
    ownerName: getMemberName(owner),
    ownerAvatar: owner?.avatar,
    invitedName: getMemberName(invited),
    invitedAvatar: invited?.avatar,
  }
}

/** Stands for an appointment that is being fetched or that the viewer can't see any more. */
const MissingAppointment = ({ id }: { id: string }) => {
  const [styles] = useStyles([blocks])
  const { data, loading, error } = useGetAppointment({ id })
  // The service answers without the appointment if the viewer has no access to it any more.
  if (data || (!loading && !error)) return <Text style={styles.text}>{texts.deletedText()}</Text>
  // Reached while the request runs, and also after it failed, since an error doesn't tell whether
  // the appointment is gone.
  return (
    <View style={[styles.card, styles.awaited]}>
      <Loader />
    </View>
  )
}

/**
 * Gives no text for an appointment without a repeat type, and the card then leaves the line out.
 */
const describeRepetition = (
  type?: AppointmentRepeatType | null,
  date = new Date(),
): string | undefined => {
  // A function, so that the day is formatted only for the two types that name it. For a date on a
  // Tuesday, both get "Tuesday" in English.
  const weekDay = () => i18n.date(date, { weekday: "long" })
  switch (type) {
    case AppointmentRepeatType.DAY:
      return texts.repeatEveryDay()
    case AppointmentRepeatType.WEEK:
      return texts.repeatEveryWeek({ weekDay: weekDay() })
    case AppointmentRepeatType.TWO_WEEK:
      return texts.repeatEveryTwoWeek({ weekDay: weekDay() })
  }
}

/**
 * In `withIcon`, the content wraps by its basis: with a `SCALE` of 1, icon, gap and content need
 * 28 + 12 + 150 = 190 inside the padding, and in a narrower card the content moves below the icon.
 */
const blocks = {
  box: { gap: 6 },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 8 },
  wrapping: { flexWrap: "wrap" },
  subtitle: { color: "$darkColor", fontSize: "$middleFontSize" },
  time: { marginLeft: "auto", color: "$neutralColor", fontSize: "$tinyFontSize" },
  card: {
    gap: 8,
    padding: 12,
    borderWidth: 1,
    borderColor: "$neutralLighterColor",
    borderRadius: 2,
  },
  withIcon: { flexDirection: "row", flexWrap: "wrap", gap: 12 },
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
