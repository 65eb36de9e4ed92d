/*
 * Fills the screen with three parts from top to bottom: the texts under a logo, a picture, and a
 * floor with the only button. `errorType` is reduced to one flag, which selects the sizes of the
 * texts and the sign in the picture. The wording and the action come from the caller, so nothing
 * here retries or restarts by itself.
 */
import { memo } from "react"
import { ScrollView, View } from "react-native"
import { isPelno } from "@/foundation"
import { Icon } from "../../icons"
import { type StyleBlocks, useStyles } from "../../theme"
import { Screen } from "../Screen"
import { Text } from "../Text"
import { TouchableHighlight } from "../Touchable"
import { MaintenancePicture } from "./MaintenancePicture"

/** Replaces the whole client when the client has crashed or the service is unavailable. */
export const ErrorView = memo(
  ({ errorType, title, description, buttonText, onPressButton }: ErrorProps) => {
    const [styles] = useStyles([blocks])
    // The comparison is exact, so an unknown or misspelt type shows the maintenance picture and
    // the smaller texts.
    const isOwnFault = errorType === "APP"
    return (
      <Screen style={styles.screen} statusBarBackgroundColor={BACKGROUND}>
        <ScrollView style={styles.texts} contentContainerStyle={styles.textsContent}>
          <View style={styles.logo}>
            <Icon name="logo" size={60} color="$primaryColor" noScale />
          </View>
          <Text style={[styles.title, isOwnFault && styles.ownTitle]}>{title}</Text>
          <Text style={[styles.description, isOwnFault && styles.ownDescription]}>
            {description}
          </Text>
        </ScrollView>
        <View style={styles.picture}>
          <MaintenancePicture isOwnFault={isOwnFault} />
        </View>
        <View style={styles.floor}>
          <TouchableHighlight
            underlayColor="transparent"
            onPress={onPressButton}
            style={styles.button}
          >
            <Text style={styles.buttonText}>{buttonText}</Text>
          </TouchableHighlight>
        </View>
      </Screen>
    )
  },
)

export type ErrorProps = {
  /** "APP" if the client has crashed. Any other value means maintenance of the service. */
  errorType: string
  title: string
  description: string
  buttonText: string
  /**
   * `memo` compares this by identity, so a function that is created on each render makes the whole
   * view render again.
   */
  onPressButton: () => void
}

// Some editions have white text, which needs a dark background.
const [BACKGROUND, TEXT_COLOR] = isPelno ? ["#fff", "$darkColor" as const] : ["$darkColor2", "#fff"]

/**
 * The floor never shrinks, the texts take the height they need, and the picture gets the rest. If
 * 800 points are shared, the floor has at least 80 and the texts at least 224, which leaves at
 * most 496 for the picture. Without `minHeight: 0`, the picture could keep its own height and the
 * texts would have to scroll earlier.
 */
const blocks = {
  screen: { backgroundColor: BACKGROUND },
  // Long texts first shrink the picture, then scroll.
  texts: { flexGrow: 0, flexShrink: 1, minHeight: "28%" },
  textsContent: { alignItems: "center", paddingHorizontal: "10%", paddingVertical: 16 },
  logo: {
    alignItems: "center",
    justifyContent: "center",
    width: 120,
    height: 120,
    borderRadius: 60,
    backgroundColor: "$primaryColor",
  },
  title: {
    maxWidth: "100%",
    marginTop: "4%",
    marginBottom: "1%",
    color: TEXT_COLOR,
    fontSize: 24,
    fontWeight: "900",
    textAlign: "center",
  },
  ownTitle: { fontSize: 36, fontWeight: "800" },
  description: { color: TEXT_COLOR, fontSize: 16, textAlign: "center" },
  ownDescription: { fontSize: 18 },
  picture: { flex: 1, minHeight: 0 },
  floor: {
    justifyContent: "center",
    flexShrink: 0,
    minHeight: "10%",
    backgroundColor: "#3f3d56",
  },
  button: { justifyContent: "center", minHeight: 48, padding: 12 },
  buttonText: { color: "#fff", fontSize: 16, textAlign: "center", textTransform: "uppercase" },
} satisfies StyleBlocks
