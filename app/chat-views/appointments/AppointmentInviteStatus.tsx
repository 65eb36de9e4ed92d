/*
 * Turns an appointment and its invite into rows for price, status and fees, and gives a patient
 * who hasn't paid the buttons to answer and pay. The role decides which rows appear and how they
 * are labelled. The answer shown is read from the invite in the props; the buttons send a new one
 * and keep only the answer that is under way. Paying is left to the caller.
 */
import { type ReactNode, useState } from "react"
import { View } from "react-native"
import { useApi } from "@/data/hooks"
import type { Appointment, AppointmentInvite } from "@/data/protocol"
import {
  AppointmentPaymentState,
  AppointmentStatus,
  currencyFormat,
  failureAlert,
  UserRole,
} from "@/foundation"
import { Button, InfoMark, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"
import { useSeriesQuestion } from "./useSeriesQuestion"

/** The price of an appointment and the status of the invitation. Patients answer and pay here. */
export const AppointmentInviteStatus = (props: AppointmentInviteStatusProps) => {
  const { appointment, invite, role } = props
  const { price, currency, isPatientFee, providerFee, appFee } = appointment
  const { response, paymentState } = invite
  const [styles] = useStyles([blocks])
  const isPaid = paymentState === AppointmentPaymentState.PAID
  const isPatient = role === UserRole.PATIENT
  // Only the patient reads "paid" as the status. For an accepted and paid invite, the doctor's
  // status stays "accepted", and the label of the price says that it is paid.
  const hasPaid = isPatient && isPaid
  // A price of 0 counts as no price: there is no price row, and no pay button below.
  const cost = price ? currencyFormat(price, currency) : undefined
  // A missing fee counts as 0, so a provider fee of 3 without an app fee gives 3. If the patient
  // doesn't bear the fees, the sum is 0 and the row is left out.
  const fees = isPatientFee ? (providerFee ?? 0) + (appFee ?? 0) : 0
  return (
    <View style={styles.rows}>
      {cost && isPatient && <Row label={texts.cost()}>{cost}</Row>}
      {cost && !isPatient && (
        <Row
          label={isPaid ? texts.paid() : texts.waitingForPayment()}
          labelLook={isPaid ? undefined : "bad"}
          look={isPaid ? "good" : "bad"}
        >
          {cost}
        </Row>
      )}
      <Row
        label={texts.status()}
        look={response === AppointmentStatus.DECLINED ? "bad" : hasPaid ? "good" : undefined}
      >
        {hasPaid ? texts.paid() : response && ANSWERS[response]()}
      </Row>
      {isPatient && fees ? (
        <Row label={texts.fees()} labelMark={<InfoMark isBelow text={texts.aboutFees()} />}>
          {currencyFormat(fees, currency)}
        </Row>
      ) : null}
      {isPatient && !isPaid && <Answers {...props} />}
    </View>
  )
}

export type AppointmentInviteStatusProps = {
  appointment: Appointment
  invite: AppointmentInvite
  /** The owner of the appointment is the doctor. */
  role: UserRole
  onPressPayment: () => void
}

/**
 * Holds functions, not texts, so that each render looks up the text anew.
 */
const ANSWERS: Record<AppointmentStatus, () => string> = {
  PENDING: texts.pending,
  ACCEPTED: texts.accepted,
  DECLINED: texts.declined,
}

/**
 * Both names are also keys of `blocks`, because `Row` finds the colour by them.
 */
type Look = "good" | "bad"

const Row = ({
  label,
  labelLook,
  labelMark,
  look,
  children,
}: {
  label: string
  labelLook?: Look
  labelMark?: ReactNode
  look?: Look
  children: ReactNode
}) => {
  const [styles] = useStyles([blocks])
  const title = <Text style={[styles.label, labelLook && styles[labelLook]]}>{label}</Text>
  return (
    <View style={styles.row}>
      {labelMark ? (
        <View style={styles.labelBox}>
          {title}
          {labelMark}
        </View>
      ) : (
        title
      )}
      <Text style={[styles.value, look && styles[look]]}>{children}</Text>
    </View>
  )
}

const Answers = ({ appointment, invite, onPressPayment }: AppointmentInviteStatusProps) => {
  const [styles] = useStyles([blocks])
  const respond = useApi("respondToAppointmentInvite")
  const askForSeries = useSeriesQuestion(appointment.id)
  const { id: inviteId, response } = invite
  /** The last answer, while it is being sent. */
  const [sending, setSending] = useState<AppointmentStatus>()
  // Both outcomes reach the last line, because the failure is caught and shown here.
  const send = async (answer: AppointmentStatus, isForAll: boolean) => {
    setSending(answer)
    try {
      // The chain id goes along only if the answer is for all and the appointment has one;
      // otherwise it is undefined, and the answer concerns this invite alone.
      const chainId = (isForAll && appointment.chainId) || undefined
      await respond({ inviteId, response: answer, chainId })
    } catch (failure) {
      failureAlert(failure)
    }
    // Clears only its own answer. If the user declines while an acceptance is still being sent,
    // the end of the acceptance leaves the loader on the decline button.
    setSending((last) => (last === answer ? undefined : last))
  }
  const choose = (title: () => string, answer: AppointmentStatus) => ({
    // In the calendar, the next appointment can move to the place of an answered one.
    isGuarded: true,
    loading: sending === answer,
    onPress: () => askForSeries(title(), (isForAll) => send(answer, isForAll)),
  })
  // An accepted invite offers payment in place of acceptance, if there is a price. Declining stays
  // possible until it is paid, and a declined invite can still be accepted.
  const isAccepted = response === AppointmentStatus.ACCEPTED
  return (
    <View style={styles.buttons}>
      <Button
        {...LOOK}
        buttonStyle={[blocks.button, blocks.quietButton]}
        {...choose(texts.declineTitle, AppointmentStatus.DECLINED)}
        disabled={response === AppointmentStatus.DECLINED}
        title={texts.decline()}
        titleStyle={[blocks.buttonTitle, blocks.quietTitle]}
      />
      {!isAccepted && (
        <Button
          {...LOOK}
          {...choose(texts.acceptTitle, AppointmentStatus.ACCEPTED)}
          title={texts.accept()}
        />
      )}
      {isAccepted && appointment.price ? (
        <Button
          {...LOOK}
          disabled={sending !== undefined}
          onPress={onPressPayment}
          title={texts.payButton()}
        />
      ) : null}
    </View>
  )
}

/**
 * The minimum height of 36 includes two borders of 4, so the visible button is 28 high, and the
 * margins of -4 make it take up 28 in the layout too.
 */
const blocks = {
  rows: {
    gap: 6,
    paddingTop: 8,
    borderTopWidth: 0.5,
    borderTopColor: "$neutralLighterColor",
  },
  row: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", columnGap: 8 },
  labelBox: { flexDirection: "row", alignItems: "center", maxWidth: "100%" },
  label: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallUpFontSize" },
  value: {
    // Stays at the end of the line when it wraps.
    marginLeft: "auto",
    maxWidth: "100%",
    color: "$secondaryColor",
    fontSize: "$smallUpFontSize",
    fontWeight: "600",
  },
  good: { color: "$primaryColor" },
  bad: { color: "$errorColor" },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: 8, paddingTop: 4 },
  // If there isn't enough space for both titles, the buttons wrap.
  buttonBox: { flexGrow: 1, flexBasis: "auto" },
  button: {
    minHeight: 36,
    // The transparent border enlarges the touch area without changing the look.
    marginVertical: -4,
    paddingVertical: 6,
    paddingHorizontal: 8,
    borderColor: "transparent",
    borderTopWidth: 4,
    borderBottomWidth: 4,
    borderRadius: 18,
    backgroundColor: "$primaryColor",
    backgroundClip: "padding-box",
  },
  quietButton: { backgroundColor: "$neutralLightestColor" },
  buttonTitle: { color: "#fff", fontSize: "$smallFontSize", textTransform: "uppercase" },
  quietTitle: { color: "$primaryColor" },
} satisfies StyleBlocks

/**
 * Spread first into each button, so that the props after it win, as the quiet look of the decline
 * button does. It reads `blocks` while the module loads and so must stay below it.
 */
const LOOK = {
  containerStyle: blocks.buttonBox,
  buttonStyle: blocks.button,
  titleStyle: blocks.buttonTitle,
} as const
