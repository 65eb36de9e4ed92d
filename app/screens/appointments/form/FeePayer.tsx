/*
 * Renders a group of two radio buttons over a sliding thumb, and a sentence that names who pays
 * the fees. The choice belongs to the parent: a press only calls `onChange`, and the thumb, the
 * highlighted title and the sentence follow once a new `isPatientFee` arrives.
 */
import { View } from "react-native"
import { isPelno, isYulp } from "@/foundation"
import {
  fontSizeInBar,
  Icon,
  Labelled,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  TranslatedText,
  useStyles,
} from "@/ui"
import { texts } from "./texts"

/** A switch between the two people of the appointment. */
export const FeePayer = ({ isPatientFee, onChange }: FeePayerProps) => {
  const [styles] = useStyles([blocks])
  // Builds one half of the track. Pressing the half that is already chosen reports the same value
  // again, so `onChange` has to tolerate that.
  const side = (isPatient: boolean, title: string) => {
    // Compares two booleans, so exactly one half is chosen: with `isPatientFee` false it is the
    // one built with false.
    const isChosen = isPatient === isPatientFee
    return (
      <TouchableOpacity
        role="radio"
        aria-checked={isChosen}
        accessibilityLabel={title}
        onPress={() => onChange(isPatient)}
        style={styles.side}
      >
        {isYulp && (
          <Icon
            name={isPatient ? "role-patient" : "role-doctor"}
            size={20}
            noScale
            color={isChosen ? "$darkColor" : "$neutralColor"}
          />
        )}
        <Text numberOfLines={1} style={[styles.title, isChosen && styles.chosen]}>
          {isPelno && isChosen ? `• ${title}` : title}
        </Text>
      </TouchableOpacity>
    )
  }
  // The thumb comes first, so that the titles are drawn above it. The half for false has to stay
  // on the left, because `right` moves the thumb when the patient pays.
  return (
    <Labelled title={texts.whoPaysFee()}>
      <View role="radiogroup" aria-label={texts.whoPaysFee()} style={styles.track}>
        <View style={[styles.thumb, isPatientFee && styles.right]} />
        {side(false, texts.memberDoctorTitle())}
        {side(true, texts.memberPatientTitle())}
      </View>
      <TranslatedText
        id="appointment.appointment-add-screen.aboutFee"
        values={{ whoPaysFees: isPatientFee ? texts.patient() : texts.provider() }}
        components={{ 0: <Text style={styles.bold} /> }}
      />
    </Labelled>
  )
}

type FeePayerProps = { isPatientFee: boolean; onChange: (isPatientFee: boolean) => void }

/**
 * The thumb keeps a gap of 2 on both sides. In a track 300 wide it is 150 wide and covers 2 to
 * 152; `right` moves it by its own width less 4, so by 146, to cover 148 to 298. Its radius of 20
 * is that of the track less the gap, which keeps the two curves parallel.
 */
const blocks = {
  track: {
    flexDirection: "row",
    marginVertical: 8,
    borderRadius: 22,
    backgroundColor: "$neutralLightestColor",
  },
  thumb: {
    position: "absolute",
    top: 2,
    bottom: 2,
    left: 2,
    width: "50%",
    borderRadius: 20,
    backgroundColor: "#fff",
    boxShadow: "0 1px 3px rgba(0, 0, 0, .3)",
    transitionProperty: "transform",
    transitionDuration: "150ms",
  },
  right: { transform: "translateX(calc(100% - 4px))" },
  side: {
    flex: 1,
    // At a large text size, the title wraps below the icon.
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    alignContent: "center",
    justifyContent: "center",
    columnGap: 6,
    minWidth: 0,
    minHeight: 44,
    paddingVertical: 4,
    paddingHorizontal: 12,
  },
  title: {
    maxWidth: "100%",
    color: "$neutralColor",
    // Limits the growth with the text size, so that long words fit in half of the track.
    fontSize: fontSizeInBar(14, 4.5),
    fontWeight: "bold",
  },
  chosen: { color: "$darkColor" },
  bold: { fontWeight: "bold" },
} satisfies StyleBlocks
