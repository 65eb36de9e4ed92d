/*
 * Turns the link from the route into a QR code picture, which is displayed and can be shared.
 * useQrCode draws it in an effect and returns either a picture, nothing yet, or a sign that the
 * link is unusable. The screen follows that result: the share button gets its action once the
 * picture exists, and an invalid link replaces the code with a notice and removes the button.
 */
import { useEffect, useState } from "react"
import { useWindowDimensions, View } from "react-native"
import { alerts, common, DistributeType, distribute } from "@/foundation"
import { Picture } from "@/platform/drawing"
import { useRouteParameters } from "@/platform/navigation"
import { drawQrCode } from "@/platform/qrCodes"
import { EmptyData, SettingsScreen, StickedButtons, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"

/** Shows an invitation link as a QR code, and shares the code as a picture. */
export const QRCodeViewScreen = () => {
  const { link, options = {} } = useRouteParameters("QRCodeViewer")
  const [styles] = useStyles([blocks])
  const { width, height } = useWindowDimensions()
  // Four fifths of the shorter window side: 390 by 844 gives 312. If the window reports 0, the
  // result is 0 and 250 takes over.
  const side = Math.round(0.8 * Math.min(width, height)) || 250
  const code = useQrCode(link, side)

  const share = {
    title: common.share(),
    // Browsers only open the share sheet directly in a tap, so the picture must exist before.
    action: code.picture
      ? () => void distribute(DistributeType.SHARE, { ...options, url: code.picture, link })
      : undefined,
    testID: "second_step_button",
  }
  // The box around the picture has its full size from the start, so the room name below doesn't
  // jump when the drawing is done.
  return (
    <SettingsScreen
      title={texts.viewerTitle()}
      footer={!code.isInvalid && <StickedButtons buttons={[share]} />}
    >
      <Text style={styles.description}>{texts.viewerDescription()}</Text>
      {code.isInvalid ? (
        <EmptyData iconName="qrcode" description={alerts.invalidQRCodeTitle()} />
      ) : (
        <View style={styles.code}>
          <View style={{ width: side, height: side }}>
            {code.picture && (
              <Picture
                address={code.picture}
                accessibilityLabel={link}
                style={{ width: side, height: side }}
              />
            )}
          </View>
          <Text style={styles.roomName}>{options.params?.roomName}</Text>
        </View>
      )}
    </SettingsScreen>
  )
}

/**
 * Neither a picture nor isInvalid means that the drawing is still under way.
 */
type Code = { picture?: string; isInvalid: boolean }

/**
 * When link or side changes, the former picture stays until the new one is ready.
 */
const useQrCode = (link: string | undefined, side: number): Code => {
  const [code, setCode] = useState<Code>({ isInvalid: false })
  useEffect(() => {
    if (!link) return
    let isWanted = true
    // Both values go from points to pixels: a side of 312 becomes 936, and the border of 10
    // becomes 30.
    const size = { side: side * SHARPNESS, margin: QUIET_ZONE * SHARPNESS }
    drawQrCode(link, { ...size, logo: "/icon-192.png" }).then(
      (picture) => isWanted && setCode({ picture, isInvalid: false }),
      () => isWanted && setCode({ isInvalid: true }),
    )
    // A drawing that finishes after a change or after leaving the screen is dropped, so a slow old
    // one can't replace a newer one.
    return () => {
      isWanted = false
    }
  }, [link, side])
  // A missing link is reported at once, since the effect doesn't run a drawing for it.
  return link ? code : { isInvalid: true }
}

/** White border around the code, in points. */
const QUIET_ZONE = 10
/** Pixels per point. High on every device, because others see the shared picture too. */
const SHARPNESS = 3

const blocks = {
  description: { padding: 16, fontSize: "$middleFontSize", textAlign: "center" },
  code: { alignItems: "center", gap: 12, paddingHorizontal: 16 },
  roomName: { fontSize: "$largeFontSize", fontWeight: "bold", textAlign: "center" },
} satisfies StyleBlocks
