/*
 * Fills the screen with the logo, name and slogan of the client on a white background, and needs
 * no data for it.
 */
import { Image, View } from "react-native"
import { common } from "@/foundation"
import { type StyleBlocks, Text, useStyles } from "@/ui"

export const LoadingScreen = () => {
  const [styles] = useStyles([blocks])
  // The "status" role lets screen readers announce the text without moving the focus. The logo is
  // hidden from them because the name follows as text.
  return (
    <View style={styles.screen} role="status">
      <Image source={{ uri: "/icon.svg" }} style={styles.logo} aria-hidden />
      <Text style={styles.name}>{common.appName()}</Text>
      <Text style={styles.slogan}>{common.appPostfix()}</Text>
    </View>
  )
}

const blocks = {
  screen: {
    flex: 1,
    alignItems: "center",
    justifyContent: "center",
    padding: 32,
    backgroundColor: "#fff",
  },
  logo: { width: 96, height: 96, borderRadius: 22, marginBottom: 24 },
  name: { color: "$darkColor", fontSize: 28, fontWeight: "700" },
  slogan: {
    marginTop: 8,
    color: "$secondaryColor",
    fontSize: "$middleFontSize",
    lineHeight: 22,
    textAlign: "center",
  },
} satisfies StyleBlocks
