/*
 * Reports the running version to the error tracker and offers an available update in an alert. The
 * offer waits for an authorized user, a finished sync and saved work. When any of these inputs
 * changes, the pending or open offer is withdrawn before a new one is considered.
 */
import { useEffect } from "react"
import { useAuthentication } from "@/data/hooks"
import { type AvailableUpdate, common, Updater } from "@/foundation"
import { ErrorTracker } from "@/platform/analytics"
import { openAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { whenSaved } from "@/platform/updates"
import { useUpdater } from "@/ui/hooks"

/** Offers newer versions of the client, and insists on mandatory ones. */
export const UpdateSubscribe = () => {
  const { authorized } = useAuthentication()
  const { version, syncing, updateAvailable } = useUpdater()

  useEffect(() => {
    ErrorTracker.setVersion(version)
  }, [version])

  useEffect(() => {
    if (!authorized || syncing || !updateAvailable || updateAvailable.ignored) return
    // An update closes the open screens, so the user finishes what they are doing there first.
    let takeBack = () => {}
    const giveUp = whenSaved(() => {
      takeBack = offer(updateAvailable)
    })
    // Covers both stages: giveUp ends the waiting, and takeBack withdraws the alert if it was
    // opened. Until then takeBack does nothing.
    return () => {
      giveUp()
      takeBack()
    }
  }, [authorized, syncing, updateAvailable])
  return null
}

/**
 * The result is kept as takeBack, so both branches must return what openAlert gives. The mandatory
 * alert has no cancel button, and its action resets the navigation instead of adding to it.
 */
const offer = ({ version, mandatory }: AvailableUpdate) =>
  mandatory
    ? openAlert({
        isGeneral: true,
        title: common.appUpdateTitle(),
        message: common.appMandatoryUpdateMessage(),
        buttons: [
          {
            label: common.appMandatoryUpdateActionButton(),
            onPress: () => Navigation.reset("Update"),
          },
        ],
      })
    : openAlert({
        isGeneral: true,
        title: common.appUpdateTitle(),
        message: common.appOptionalUpdateMessage(),
        buttons: [
          {
            label: common.appOptionalUpdateCancelButton(),
            role: "cancel",
            onPress: () => Updater.setIgnoredVersion(version),
          },
          {
            label: common.appOptionalUpdateActionButton(),
            onPress: () => Navigation.navigate("Update"),
          },
        ],
      })
