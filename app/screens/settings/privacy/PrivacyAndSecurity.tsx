/*
 * Shows the viewer's privacy settings: a row that leads to the blocked users, and switches that
 * write straight to the profile. The switches keep no state here. They show what the stored viewer
 * says, so a change becomes visible through the viewer's data, and a failed update goes to
 * `alertFailure`.
 */
import { useApi, useGetBlockedUsers, useGetViewer } from "@/data/hooks"
import { alertFailure, common, parsePhoneNumber, UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { SettingsScreen, SettingsSection, SwitchRow, ValueRow } from "@/ui"
import { texts } from "./texts"

export const PrivacyAndSecurity = () => {
  const viewer = useGetViewer().data
  // Counts as 0 while the list is missing, and with 0 the row gets no `onPress`, so it can't be
  // opened before somebody is known to be blocked.
  const blockedCount = useGetBlockedUsers().data?.length ?? 0
  const updateProfile = useApi("updateProfile")
  return (
    <SettingsScreen title={common.privacyAndSecurity()} testID="privacy_and_security">
      <SettingsSection>
        <ValueRow
          text={texts.blockedUsers()}
          value={blockedCount}
          onPress={blockedCount ? () => Navigation.navigate("BlockedUsers") : undefined}
        />
        {viewer && viewer.type !== UserType.GUEST && (
          <SwitchRow
            text={texts.oneOnOneAvailability()}
            value={viewer.oneOnOneAvailability ?? true}
            onChange={(oneOnOneAvailability) =>
              alertFailure(updateProfile({ oneOnOneAvailability }))
            }
          />
        )}
        {viewer && parsePhoneNumber(viewer.recipient)?.isValid() && (
          <SwitchRow
            text={texts.numberAvailability()}
            value={viewer.numberAvailability ?? false}
            onChange={(numberAvailability) => alertFailure(updateProfile({ numberAvailability }))}
          />
        )}
      </SettingsSection>
    </SettingsScreen>
  )
}
