/*
 * Shows two cards side by side, one for the person who offers the appointment and one for the
 * invited person, or a button in place of the second. It keeps no state and only passes presses on
 * through `onPatientPress`. The container provides that callback while nobody is chosen or while
 * the choice may still be changed.
 */
import { View } from "react-native"
import { isPelno, SCALE } from "@/foundation"
import { Avatar, Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { texts } from "./texts"
import { nameOf, type Patient } from "./usePatient"

/** Shows the person who offers the appointment, and the invited one or a button to choose them. */
export const AppointmentMembers = ({
  doctor,
  patient,
  onPatientPress,
}: AppointmentMembersProps) => {
  // A doctor who isn't loaded yet gets a card with an empty name, so the row keeps both of its
  // places.
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.row}>
      <AppointmentMember
        title={texts.memberDoctorTitle()}
        name={doctor ? nameOf(doctor) : ""}
        avatar={doctor?.avatar}
      />
      {patient ? (
        <AppointmentMember
          title={texts.memberPatientTitle()}
          name={patient.name}
          avatar={patient.avatar}
          onPress={onPatientPress}
        />
      ) : (
        <AppointmentMemberButton onPress={onPatientPress} />
      )}
    </View>
  )
}

type AppointmentMembersProps = {
  /**
   * Derived from the parameter of `nameOf`, so that whatever that function needs for a name is
   * required here as well.
   */
  doctor?: Parameters<typeof nameOf>[0] & { avatar?: string | null }
  patient?: Patient
  /** Without it, the invited person can't be changed. */
  onPatientPress?: () => void
}

const AppointmentMember = ({ title, name, avatar, onPress }: AppointmentMemberProps) => {
  const [styles] = useStyles([blocks])
  // Without a handler the card is a plain `View`, so it neither reacts to a press nor presents
  // itself as something to press.
  const Card = onPress ? TouchableOpacity : View
  return (
    <Card {...(onPress && { onPress })} style={styles.card}>
      <Avatar
        rounded
        size={40}
        source={{ uri: avatar }}
        title={name}
        containerStyle={blocks.avatar}
      />
      <View style={styles.texts}>
        <Text style={styles.title}>{title}</Text>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
      </View>
    </Card>
  )
}

type AppointmentMemberProps = {
  title: string
  name: string
  avatar?: string | null
  onPress?: () => void
}

/**
 * Takes the place of the second card and shares its `card` style, so the row keeps its layout once
 * somebody is chosen.
 */
const AppointmentMemberButton = ({ onPress }: { onPress?: () => void }) => {
  const [styles] = useStyles([blocks])
  // `button` comes after `card` in the array, because its background has to replace the one of the
  // card.
  return (
    <TouchableOpacity onPress={onPress} style={[styles.card, styles.button]}>
      <View style={styles.circle}>
        <Icon
          name={isPelno ? "person" : "role-patient"}
          size={isPelno ? 24 : 28}
          color="$neutralColor"
        />
      </View>
      <Text style={[styles.texts, styles.choose]}>{texts.choosePatient()}</Text>
    </TouchableOpacity>
  )
}

/**
 * At a `SCALE` of 1, two cards need 2 × 140 + 12 = 292 to stay in one row. The radius of `circle`
 * is half its side and grows by the same factor, so it stays round at other text sizes. In
 * `texts`, `minWidth: 0` lets a long name wrap within the card instead of widening it.
 */
const blocks = {
  // Cards that don't fit into the row at a large text size wrap into the next line.
  row: { flexDirection: "row", flexWrap: "wrap", gap: 12 },
  card: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 140 * SCALE,
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    minWidth: 0,
    padding: 8,
    borderRadius: 6,
    backgroundColor: "$neutralLightestColor",
  },
  avatar: { backgroundColor: "#fff" },
  texts: { flex: 1, minWidth: 0 },
  title: { color: "$neutralColor", fontSize: "$tinyFontSize" },
  name: { color: "$darkColor", fontSize: "$smallUpFontSize", fontWeight: "bold" },
  button: { backgroundColor: "$primaryColor" },
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: 40 * SCALE,
    height: 40 * SCALE,
    borderRadius: 20 * SCALE,
    backgroundColor: "#fff",
  },
  choose: { color: "#fff", fontSize: "$smallUpFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
