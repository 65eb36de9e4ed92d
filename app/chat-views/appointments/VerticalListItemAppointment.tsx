/*
 * Places the appointment card beside the sender's avatar and below the sender's name. The row is
 * memoized and gets only the appointment's id from the message, so changes to the appointment
 * reach the card through its own live read, not through these props.
 */
import { memo } from "react"
import { View } from "react-native"
import { PaymentType } from "@/foundation"
import { Avatar, type StyleBlocks, Text, useStyles } from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { AppointmentInvite } from "./AppointmentInvite"

/** A message with an invitation to an appointment. */
export const VerticalListItemAppointment = memo((props: VerticalListItemProps) => {
  const { message, content, creatorName, creatorAvatar, isVerifiedCreator } = props
  // Both handlers are optional. Without the first, the avatar gets no press handler; without the
  // second, a press on the pay button does nothing.
  const { onPressAvatar, onPressPayment } = props
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.row}>
      <Avatar
        isVerified={isVerifiedCreator}
        onPress={onPressAvatar && (() => onPressAvatar({ message }))}
        rounded
        size={40}
        source={{ uri: creatorAvatar }}
        title={creatorName}
      />
      <View style={styles.content}>
        <Text numberOfLines={1} style={styles.name}>
          {creatorName}
        </Text>
        <AppointmentInvite
          appointmentId={content?.appointmentId ?? ""}
          avatarSize={28}
          onPressPayment={(invite) =>
            onPressPayment?.({ invite, message, type: PaymentType.AppointmentInvite })
          }
          showSubtitle
        />
      </View>
    </View>
  )
})

/**
 * The minimum width of 0 lets the column shrink below its content's width, so a long name is cut
 * off on its single line.
 */
const blocks = {
  row: {
    flexDirection: "row",
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  content: { flex: 1, minWidth: 0, gap: 4 },
  name: { color: "$neutralColor", fontSize: "$smallFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
