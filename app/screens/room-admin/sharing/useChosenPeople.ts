import { useEffect, useRef } from "react"
import { useApi } from "@/data/hooks"
import { common, failureMessage } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { useNavigation } from "@/platform/navigation"
import { type Banner, TypeTipMessage } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { texts } from "./texts"

/**
 * Invites the people that the user has chosen on the screen for adding members, which passes them to
 * the room's screen as route parameters. Links can't set these parameters.
 */
export const useChosenPeople = (people: ChosenPeople) => {
  const { users, recipients, roomId, topicId, write, showBanner } = people
  const inviteUsers = useApi("inviteUsers")
  useOnce("users", users, async function invite(contacts) {
    showBanner({ message: texts.inviting() })
    try {
      await inviteUsers({ roomId, topicId, contacts: [...contacts] })
      showBanner({ type: TypeTipMessage.Success, message: texts.invited() })
    } catch (failure) {
      showBanner()
      // The screen with the choice has closed, so the user could only choose everybody again.
      showAlert({
        title: common.error(),
        message: failureMessage(failure),
        buttons: [
          { label: common.cancel(), role: "cancel" },
          { label: common.resend(), onPress: () => invite(contacts) },
        ],
      })
    }
  })
  useOnce("recipients", recipients, write)
}

type ChosenPeople = {
  roomId: string
  topicId?: string
  /** Ids and phone numbers of the people to invite. */
  users?: readonly string[]
  /** Phone numbers of those who have no account. */
  recipients?: readonly string[]
  /** Sends the invitation to those who have no account. */
  write: (recipients: readonly string[]) => unknown
  showBanner: (banner?: Banner) => void
}

/** Handles the list in a route parameter once, and removes the parameter. */
const useOnce = (
  name: "users" | "recipients",
  list: readonly string[] | undefined,
  handle: (list: readonly string[]) => unknown,
) => {
  const latest = useLatest(handle)
  const navigation = useLatest(useNavigation())
  const handled = useRef<readonly string[]>(undefined)
  useEffect(() => {
    if (!list?.length || handled.current === list) return
    handled.current = list
    navigation.current?.setParams({ [name]: undefined })
    latest.current(list)
  }, [list, name, latest, navigation])
}
