/*
 * Picks the component for a message and passes all props on unchanged. The choice is made by
 * chooseRow, and ROWS maps its answer to a component.
 */
import type { ComponentType } from "react"
import { VerticalListItemAppointment } from "../appointments/VerticalListItemAppointment"
import { VerticalListItemNotification } from "../notices/VerticalListItemNotification"
import { VerticalListItemOrder } from "../notices/VerticalListItemOrder"
import { VerticalListItemRoomCreated } from "../system/VerticalListItemRoomCreated"
import {
  VerticalListItemTopicCreated,
  VerticalListItemTopicDeleted,
  VerticalListItemTopicRestored,
} from "../system/VerticalListItemTopic"
import { VerticalListItemVerificationEmail } from "../system/VerticalListItemVerificationEmail"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { chooseRow, type RowName } from "./chooseRow"
import { VerticalListItemCommon } from "./VerticalListItemCommon"

/** The row of a message of any type. */
export const VerticalListItem = (props: VerticalListItemProps) => {
  const name = chooseRow(props)
  // A message without a row name takes no place in the list.
  if (!name) return null
  // If the name changes between renders, React mounts a new row and the local state of the old one
  // is lost.
  const Row = ROWS[name]
  return <Row {...props} />
}

/**
 * The Record type makes the compiler demand an entry for each RowName, so a new name can't be left
 * without a component.
 */
const ROWS: Record<RowName, ComponentType<VerticalListItemProps>> = {
  userMessage: VerticalListItemCommon,
  notice: VerticalListItemNotification,
  order: VerticalListItemOrder,
  appointment: VerticalListItemAppointment,
  member: VerticalListItemRoomCreated,
  topicCreated: VerticalListItemTopicCreated,
  topicDeleted: VerticalListItemTopicDeleted,
  topicRestored: VerticalListItemTopicRestored,
  emailVerification: VerticalListItemVerificationEmail,
}
