/*
 * Draws the rows that lead to the settings screens, with logging out in a section of its own and a
 * button for updates below the scrolling part. Some rows depend on constants or on the viewer, and
 * several actions are wrapped by guestHandler. Logging out either happens directly or opens a
 * popup, depending on how many accounts are stored.
 */
import { useState } from "react"
import { ScrollView, View } from "react-native"
import { useApi, useApiWithState, useGetViewer, useGuestHandler } from "@/data/hooks"
import {
  checkAndOpenLink,
  common,
  ENABLE_MONETIZATION,
  failureAlert,
  isPelno,
  MONETIZATION_DASHBOARD_URL,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Button, LinkRow, SettingsSection, type StyleBlocks, useStyles } from "@/ui"
import { useUpdater } from "@/ui/hooks"
import { LogoutAccountPopup, logOut } from "./accounts"
import { texts } from "./texts"

/** The settings tab of the home screen. The screens it leads to have folders beside this file. */
export const Settings = () => {
  const [styles] = useStyles([blocks])
  const viewer = useGetViewer(false).data
  const { guestHandler, isGuestViewer } = useGuestHandler()
  const [isChoosing, setIsChoosing] = useState(false)
  const getAccounts = useApi("getStoredAccountsMapper")
  // With two or more stored accounts the popup takes over and nobody is logged out here. Otherwise
  // the viewer is logged out, or an empty list is passed on if there is no viewer record.
  const [runLogOut, isLoggingOut] = useApiWithState(async () => {
    if (Object.keys(await getAccounts()).length > 1) setIsChoosing(true)
    else await logOut(viewer ? [viewer.id] : [])
  })
  const beginLogOut = async () => {
    // A failure comes back as the second value instead of being thrown, so it has to be looked at
    // here to reach the user.
    const [, failure] = await runLogOut()
    if (failure) failureAlert(failure)
  }
  // The dashboard row needs an address as well as the flag. The payments row is missing while
  // there is no viewer record, because the optional chain then yields undefined. The log-out row
  // is disabled while runLogOut is pending, so a second press can't start it again. The popup is
  // mounted just while choosing, so it starts afresh each time.
  return (
    <View style={styles.tab}>
      <ScrollView contentContainerStyle={styles.rows}>
        <SettingsSection>
          {ENABLE_MONETIZATION && MONETIZATION_DASHBOARD_URL && (
            <LinkRow
              text={texts.monetizationDashboard()}
              description={MONETIZATION_DASHBOARD_URL}
              icon="money-dashboard"
              iconSize={24}
              onPress={guestHandler(() =>
                checkAndOpenLink(MONETIZATION_DASHBOARD_URL).catch(failureAlert),
              )}
            />
          )}
          {isPelno && (
            <LinkRow
              text={common.mySubscriptions()}
              icon="card"
              iconSize={24}
              onPress={guestHandler(() => Navigation.navigate("SettingsMySubscription"))}
            />
          )}
          {isPelno && viewer?.recipient.startsWith("+1") && (
            <LinkRow
              text={common.paymentsSection()}
              icon="money"
              iconSize={24}
              onPress={guestHandler(() => Navigation.navigate("SettingsPaymentSection"))}
            />
          )}
          <LinkRow
            text={texts.locale()}
            icon="language-bold"
            onPress={() => Navigation.navigate("SettingsLanguage")}
          />
          <LinkRow
            text={common.privacyAndSecurity()}
            icon="lock-bold"
            onPress={() => Navigation.navigate("PrivacyAndSecurity")}
          />
          <LinkRow
            text={common.helpAndInformation()}
            icon="info-bold"
            onPress={() => Navigation.navigate("HelpAndInformation")}
          />
        </SettingsSection>
        {!isGuestViewer && (
          <SettingsSection isSeparated>
            <LinkRow
              text={common.logOut()}
              icon="leave-bold"
              disabled={isLoggingOut}
              onPress={beginLogOut}
              testID="log_out_button"
              iconTestID="log_out_icon"
            />
          </SettingsSection>
        )}
      </ScrollView>
      <UpdateButton />
      {isChoosing && <LogoutAccountPopup onClose={() => setIsChoosing(false)} />}
    </View>
  )
}

/** Shows the running version, or offers a newer one. */
const UpdateButton = () => {
  // One flag decides the title, its style and whether a press does anything: without an update the
  // button is merely a disabled label with the version.
  const { version, updateAvailable, syncing } = useUpdater()
  return (
    <Button
      color="primary"
      title={updateAvailable ? texts.update() : texts.version({ version })}
      disabled={!updateAvailable}
      loading={syncing}
      onPress={() => Navigation.navigate("Update")}
      buttonStyle={blocks.update}
      titleStyle={Boolean(updateAvailable) && blocks.updateTitle}
      disabledTitleStyle={blocks.version}
    />
  )
}

const blocks = {
  tab: { flex: 1 },
  rows: { flexGrow: 1, paddingVertical: 8 },
  update: { minHeight: 50 },
  updateTitle: { textTransform: "uppercase" },
  version: { color: "$secondaryColor" },
} satisfies StyleBlocks
