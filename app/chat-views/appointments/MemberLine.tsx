import { View } from "react-native"
import { useGetContactsByPhone } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { Navigation } from "@/platform/navigation"
import { Avatar, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { texts } from "./texts"

type Role = {
  isDoctor?: boolean
  /** Adds the word "patient" to members other than the doctor. */
  withPatientDescription?: boolean
  avatarSize?: number
}

/** Appointments show the last name first. */
export const getMemberName = (user?: Pick<User, "name" | "firstName" | "lastName">): string =>
  [user?.lastName, user?.firstName].filter(Boolean).join(" ") || (user?.name ?? "")

/** An invited person without an account. Name and picture come from the device's address book. */
export const AppointmentInviteContactMember = ({
  contactPhone,
  ...role
}: Role & { contactPhone: string }) => {
  const [contact] = useGetContactsByPhone({ phone: contactPhone })
  const { name = contactPhone, avatar } = contact ?? {}
  return <AppointmentInviteMember {...role} name={name} avatar={avatar} />
}

type MemberProps = Role & { name: string; avatar?: string | null; userId?: string }

export const AppointmentInviteMember = ({
  name,
  avatar,
  userId,
  isDoctor = false,
  withPatientDescription = false,
  avatarSize = 40,
}: MemberProps) => {
  const [styles] = useStyles([blocks])
  const role = isDoctor
    ? texts.doctorRole()
    : withPatientDescription
      ? texts.patientRole()
      : undefined
  const onPress = userId && (() => void Navigation.navigate("MemberProfile", { id: userId }))
  const Line = onPress ? TouchableOpacity : View
  return (
    <Line {...(onPress && { onPress })} style={styles.line}>
      <Avatar rounded size={avatarSize} source={{ uri: avatar }} title={name} />
      <Text numberOfLines={4} style={styles.name}>
        {name && role ? `${name} (${role})` : name || role}
      </Text>
    </Line>
  )
}

const blocks = {
  // Padding with a negative margin enlarges the touch area without changing the layout.
  line: {
    flexDirection: "row",
    alignItems: "center",
    alignSelf: "flex-start",
    gap: 8,
    maxWidth: "100%",
    paddingVertical: 8,
    marginVertical: -8,
  },
  name: { flexShrink: 1, color: "$darkColor", fontSize: "$smallUpFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
