import { AttachmentType, common, PaidVariant, PaymentRule } from "@/foundation"
import { type AppointmentProps, openAppointment } from "./openAppointment"

/** The kinds of attachments that the user can add to a message. */
export const getAttachChoices = (props: AttachProps): Choice[] => {
  const attach = (type: AttachmentType) => () => props.onAttach?.({ type })
  return [
    { title: common.photoOrVideo(), onPress: attach(AttachmentType.MEDIA) },
    { title: common.files(), onPress: attach(AttachmentType.FILES) },
    ...(props.canMeet
      ? [{ title: common.appointment(), onPress: () => openAppointment(props) }]
      : []),
  ]
}

/** The kinds of paid content that the user can offer in the room. */
export const getPaidChoices = ({ room, onPressPaidVariant }: PaidProps): Choice[] => {
  const choose = (type: PaidVariant) => () => onPressPaidVariant?.({ type })
  const canSubscribe = room.paymentRule === PaymentRule.SUBSCRIPTION
  return [
    { title: common.newProduct(), onPress: choose(PaidVariant.PRODUCT) },
    { title: common.paidPost(), onPress: choose(PaidVariant.MESSAGE) },
    ...(canSubscribe
      ? [{ title: common.postForSubscribers(), onPress: choose(PaidVariant.SUBSCRIPTION) }]
      : []),
  ]
}

type Choice = { title: string; onPress: () => void }

export type AttachProps = AppointmentProps & {
  /** The user can offer an appointment to the other member. */
  canMeet?: boolean
  /** Without it, the user can't attach anything. */
  onAttach?: (event: { type: AttachmentType }) => void
}

export type PaidProps = {
  room: { paymentRule?: PaymentRule | null }
  /** Without it, the user can't offer paid content. */
  onPressPaidVariant?: (event: { type: PaidVariant }) => void
}
