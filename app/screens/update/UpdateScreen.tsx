/*
 * Presents the available version with its notes, or the installed version if there is no update.
 * `useUpdater` supplies the data, and `source` selects how the main button installs. An update
 * from "server" goes to `Updater.update` with its URL, and any other goes through `restart` to
 * `Updater.sync`. On Android, an alternative address adds a second button in front of the main
 * one.
 */
import { ScrollView } from "react-native"
import { alerts, common, Updater } from "@/foundation"
import { isAndroid } from "@/platform/device"
import { showAlert } from "@/platform/dialogs"
import { forgetUnsavedWork, hasUnsavedWork } from "@/platform/updates"
import {
  Screen,
  type StickedButton,
  StickedButtons,
  type StyleBlocks,
  Text,
  TitleHeader,
  useStyles,
} from "@/ui"
import { useBackHandler, useUpdater } from "@/ui/hooks"
import { texts } from "./texts"

/** Shows what is new in the next version and installs it. A mandatory one can't be left by back. */
export const UpdateScreen = () => {
  const [styles] = useStyles([blocks])
  const { version, syncing, updateAvailable } = useUpdater()
  // Without an update, the defaults make the screen optional, so back works, and the main button
  // gets no action.
  const { url = "", alternativeUrl, mandatory = false, source } = updateAvailable ?? {}
  // Returning true marks the back press as handled, so a mandatory update stays open. The header
  // leaves out its arrow in the same case.
  useBackHandler(() => mandatory, [mandatory])
  const isFromStore = source === "server"
  return (
    <Screen testID="update_screen">
      <TitleHeader title={common.appUpdateInfo()} backType={mandatory ? undefined : "ARROW"} />
      <ScrollView contentContainerStyle={styles.content}>
        <Text role="heading" aria-level={2} style={styles.version}>
          {updateAvailable?.version ?? version}
        </Text>
        <Text style={styles.notes}>
          {updateAvailable ? updateAvailable.description : common.appUpdateEmptyChangelog()}
        </Text>
        <Text style={styles.inUse}>{common.inUse({ value: version })}</Text>
      </ScrollView>
      <StickedButtons
        buttons={[
          ...(isAndroid && alternativeUrl ? [viaLink(alternativeUrl)] : []),
          {
            title: isFromStore ? texts.viaStore() : common.install(),
            action: updateAvailable && (isFromStore ? () => Updater.update(url) : restart),
            loading: syncing,
            testID: "install_button",
          },
        ]}
      />
    </Screen>
  )
}

const viaLink = (address: string): StickedButton => ({
  title: texts.viaLink(),
  action: () => void Updater.update(address),
  style: "cancel",
  testID: "install_by_link_button",
})

/** A link can open this screen above a half-filled form. */
const restart = () => {
  // With nothing unsaved, the update starts without a question. Otherwise, it waits for "yes", and
  // "no" leaves both the form and the update untouched.
  if (!hasUnsavedWork()) return Updater.sync()
  showAlert({
    title: common.appUpdateTitle(),
    message: alerts.dataNotSaved(),
    buttons: [
      { label: common.no(), role: "cancel" },
      {
        label: common.yes(),
        onPress: () => {
          // The user has agreed to lose the work, so it is given up before the sync starts.
          forgetUnsavedWork()
          Updater.sync()
        },
      },
    ],
  })
}

const blocks = {
  content: { gap: 12, padding: 16 },
  version: { color: "$darkColor", fontSize: "$largeFontSize", fontWeight: "bold" },
  notes: { color: "$darkColor", fontSize: "$middleFontSize" },
  inUse: { color: "$secondaryColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
