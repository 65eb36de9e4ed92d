import {
  AttachmentType,
  common,
  isPelno,
  PaidVariant,
  PaymentRule,
  SERVICE_TOPIC_IDS,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"

/** What can go with a message. */
export const getAttachChoices = (props: AttachProps): Choice[] => {
  const attach = (type: AttachmentType) => () => props.onAttach?.({ type })
  const canMeet = isPelno && props.isOneOnOne
  return [
    { title: common.photoOrVideo(), onPress: attach(AttachmentType.MEDIA) },
    { title: common.files(), onPress: attach(AttachmentType.FILES) },
    ...(canMeet ? [{ title: common.appointment(), onPress: () => openAppointment(props) }] : []),
  ]
}

/** What can be sold in the room. */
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

export type AttachProps = {
  /** Whom the text may mention. */
  users?: readonly { id: string; name?: string | null }[]
  isOneOnOne?: boolean
  viewerId?: string
  topicId?: string
  /** The other person of a direct chat, if the viewer's address book has them. */
  contactDirectChat?: { id: string }
  /** Without it nothing can be attached. */
  onAttach?: (event: { type: AttachmentType }) => void
}

export type PaidProps = {
  room: { paymentRule?: PaymentRule | null }
  /** Without it nothing can be sold. */
  onPressPaidVariant?: (event: { type: PaidVariant }) => void
}

/** With the other person of the room, whom the viewer may know from the address book alone. */
const openAppointment = ({ users = [], viewerId, topicId, contactDirectChat }: AttachProps) => {
  const patientId = users.find(({ id }) => id !== viewerId)?.id
  const patientContactId = contactDirectChat?.id
  if (!patientId && !patientContactId) return
  Navigation.navigate("AppointmentCreate", {
    patientId,
    doctorId: viewerId,
    topicId: topicId && SERVICE_TOPIC_IDS.includes(topicId) ? undefined : topicId,
    patientContactId,
  })
}
