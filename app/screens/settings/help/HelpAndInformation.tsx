/*
 * Shows the help entries that apply to the user, and a link to the software licences below them.
 * getHelpEntries decides which entries appear and in what order, while the table of rows supplies
 * their icons, texts and actions. Most actions only open a page or a screen; the agreement request
 * prepares an email, and the chat first asks the service for a room. While that request runs, the
 * rows are disabled.
 */
import { useApi, useApiWithState, useGetViewer } from "@/data/hooks"
import {
  common,
  FAQ_URL,
  failureAlert,
  OpenAppType,
  openApp,
  openOwnPage,
  PRIVACY_URL,
  SUPPORT_EMAIL,
  TERMS_URL,
} from "@/foundation"
import { pageOrigin } from "@/platform/device"
import { Navigation } from "@/platform/navigation"
import {
  Button,
  LinkRow,
  type LinkRowProps,
  SettingsScreen,
  SettingsSection,
  type StyleBlocks,
} from "@/ui"
import { getHelpEntries, type HelpEntry } from "./getHelpEntries"
import { texts } from "./texts"

export const HelpAndInformation = () => {
  // Can be undefined; getHelpEntries accepts a missing type, and the email then falls back to an
  // empty name.
  const viewer = useGetViewer(false).data
  const [openSupportRoom, isOpening] = useApiWithState(useApi("supportRooms"))

  // Missing name parts are dropped before joining, so a first name Ann without a last name gives
  // "Ann" and no trailing space. If both are missing, the viewer's name is used instead. Without a
  // support address, the list of recipients is empty.
  const requestAgreement = () => {
    const fullName = [viewer?.firstName, viewer?.lastName].filter(Boolean).join(" ")
    openApp(OpenAppType.EMAIL, {
      recipients: SUPPORT_EMAIL ? [SUPPORT_EMAIL] : [],
      subject: texts.baaSubject(),
      body: texts.baaBody({ name: fullName || viewer?.name || "" }),
    }).catch(failureAlert)
  }
  // Replaces this screen with the room instead of stacking the room on top of it. Without a reply
  // the failure is shown and the user stays here.
  const chat = async () => {
    const [reply, failure] = await openSupportRoom()
    if (!reply) return failureAlert(failure)
    // The user may have left while the service was answering.
    if (await Navigation.isCurrentRoute(["HelpAndInformation"]))
      await Navigation.replace("RoomChat", { roomId: reply.data.id })
  }

  // The Record type makes the compiler demand a row for each HelpEntry, so a new entry can't be
  // forgotten here. The order of the rows has no effect on the screen.
  const rows: Record<HelpEntry, Pick<LinkRowProps, "icon" | "text" | "onPress">> = {
    onboarding: {
      icon: "play",
      text: common.showOnboarding(),
      onPress: () => Navigation.navigate("Onboarding", { tutorial: "Main" }),
    },
    faq: { icon: "faq", text: common.faq(), onPress: () => openOwnPage(FAQ_URL) },
    terms: { icon: "policy", text: common.terms(), onPress: () => openOwnPage(TERMS_URL) },
    privacy: { icon: "info", text: texts.privacy(), onPress: () => openOwnPage(PRIVACY_URL) },
    baa: { icon: "baa", text: texts.baa(), onPress: requestAgreement },
    chat: { icon: "chat-with-us", text: texts.chatWithUs(), onPress: chat },
  }
  return (
    <SettingsScreen title={texts.title()} testID="help_and_information">
      <SettingsSection>
        {getHelpEntries(viewer?.type).map((entry) => (
          <LinkRow key={entry} {...rows[entry]} iconSize={20} disabled={isOpening} />
        ))}
      </SettingsSection>
      <Button
        type="clear"
        title={texts.licences()}
        onPress={() => openOwnPage(LICENCES)}
        titleStyle={blocks.licences}
      />
    </SettingsScreen>
  )
}

/** Written by the build. */
const LICENCES = `${pageOrigin}/licences.txt`

const blocks = {
  licences: { color: "$secondaryColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
