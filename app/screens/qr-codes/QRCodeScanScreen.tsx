import { useState } from "react"
import { View } from "react-native"
import {
  checkAndOpenLink,
  common,
  errorAlert,
  errors,
  failureMessage,
  invalidQRCodeAlert,
  isDynamicLinkDomain,
  Permission,
  PermissionType,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { QrCodeCamera } from "@/platform/qrCodes"
import { EmptyData, SettingsScreen, StickedButtons, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"

/** Scans the QR code of an invitation and opens the room or person that it links to. */
export const QRCodeScanScreen = () => {
  const [styles] = useStyles([blocks])
  const [step, setStep] = useState<"scanning" | "opening" | "stopped">("scanning")
  /** Why the camera can't be used. */
  const [obstacle, setObstacle] = useState<"refused" | "broken">()

  const read = async (text: string) => {
    if (!isDynamicLinkDomain(text)) {
      setStep("stopped")
      invalidQRCodeAlert(() => setStep("scanning"))
      return
    }
    setStep("opening")
    const problem = await openInvitation(text)
    setStep("stopped")
    if (problem) errorAlert({ body: problem, onPressButton: () => setStep("scanning") })
  }

  const cancel = { title: common.cancel(), action: goBack, testID: "second_step_button" }
  return (
    <SettingsScreen
      title={texts.scannerTitle()}
      loading={step === "opening"}
      footer={step === "scanning" && <StickedButtons buttons={[cancel]} />}
    >
      <Text style={styles.description}>{texts.scannerDescription()}</Text>
      {obstacle && (
        <EmptyData
          iconName="qrcode"
          description={
            obstacle === "refused"
              ? Permission.explain(PermissionType.CAMERA)
              : errors.somethingWentWrong()
          }
        />
      )}
      {step === "scanning" && !obstacle && (
        <View style={styles.camera}>
          <QrCodeCamera
            onRead={read}
            onError={(isRefused) => setObstacle(isRefused ? "refused" : "broken")}
            style={styles.picture}
          />
          <View style={styles.frame} />
        </View>
      )}
    </SettingsScreen>
  )
}

const goBack = () => {
  Navigation.back()
}

/** Returns the reason if the link can't be opened. */
const openInvitation = async (link: string): Promise<string | undefined> => {
  try {
    return (await checkAndOpenLink(link)) ? undefined : errors.somethingWentWrong()
  } catch (failure) {
    return failureMessage(failure)
  }
}

const blocks = {
  description: { padding: 16, fontSize: "$middleFontSize", textAlign: "center" },
  // With large text, the screen scrolls instead of making the camera picture too small.
  camera: {
    flex: 1,
    minHeight: 280,
    // The content of the screen ends with a margin, but the picture reaches down to the button.
    marginBottom: -8,
    alignItems: "center",
    justifyContent: "center",
    overflow: "hidden",
    backgroundColor: "#000",
  },
  picture: { position: "absolute", width: "100%", height: "100%" },
  // The shadow darkens the picture outside the frame.
  frame: {
    width: 230,
    height: 230,
    borderWidth: 3,
    borderColor: "#fff",
    borderRadius: 16,
    boxShadow: "0 0 0 2000px rgba(0, 0, 0, .45)",
  },
} satisfies StyleBlocks
