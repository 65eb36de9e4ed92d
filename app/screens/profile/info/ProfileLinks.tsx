import { useEffect } from "react"
import { View } from "react-native"
import { string } from "yup"
import { shareOwnLink, useApi, useGuestHandler } from "@/data/hooks"
import { canWritePrivately } from "@/data/permissions"
import { type User, UserLinkAliasJSONSchema } from "@/data/protocol"
import {
  common,
  DistributeType,
  distribute,
  getUserTitle,
  MAX_USER_ALIAS_LENGTH,
  UserState,
  user as userTexts,
} from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { Navigation } from "@/platform/navigation"
import { editValue } from "@/screens/edit"
import {
  BlockedChatLabel,
  CircleButton,
  copyWithBanner,
  type IconProps,
  LinkAvailability,
  SettingsRow,
  type SettingsRowProps,
  type StyleBlocks,
  useStyles,
} from "@/ui"
import type { ReportingProfileProps } from "../ProfileProps"
import { texts } from "./texts"

/** The links to a direct chat with the user and to the profile. */
export const ProfileLinks = ({ user, viewer, isOwn, showBanner }: ProfileLinksProps) => {
  const { id, link, profileLink, state } = user
  useDirectLink(user)
  const copy = (link: string) => copyWithBanner(link, showBanner)
  const editLink = useLinkEditor(user)
  const { guestHandler } = useGuestHandler()
  const shareChat = () => shareOwnLink(user)
  const shareProfile = guestHandler(() => {
    if (!profileLink) return
    const params = { userName: user.name ?? "", title: getUserTitle(user), link: profileLink }
    distribute(DistributeType.SHARE, { message: "profileShareMessage", params })
  })
  const openChat = guestHandler(() =>
    Navigation.navigate("DirectChat", { id, isChosen: true, disableBackToRooms: true }),
  )
  const isBlocked = !isOwn && state === UserState.BLOCKED
  return (
    <>
      {(isOwn || canWritePrivately({ viewer, member: user })) && (
        <Row
          text={isBlocked ? <BlockedChatLabel /> : userTexts.direct()}
          link={link}
          onCopy={copy}
          onPress={isOwn ? shareChat : openChat}
          icon="chat-bold"
          iconAction={
            isOwn
              ? { label: common.share(), onPress: shareChat }
              : { label: common.direct(), onPress: openChat }
          }
        />
      )}
      <Row
        text={isOwn ? userTexts.profileLinkForViewer() : userTexts.profileLinkForNotOwner()}
        link={profileLink}
        onCopy={copy}
        onPress={isOwn ? editLink : shareProfile}
        icon="chain-bold"
        iconAction={{ label: common.share(), onPress: shareProfile }}
      />
    </>
  )
}

type ProfileLinksProps = ReportingProfileProps & { viewer: User }

const Row = ({ link, onCopy, icon, iconAction, ...rest }: RowProps) => {
  const [styles] = useStyles([blocks])
  return (
    <SettingsRow
      {...rest}
      description={link}
      hasOwnAction
      actionElement={
        <View style={styles.buttons}>
          {link && (
            <CircleButton
              icon="copy-bold"
              action={{ label: common.copy(), onPress: () => onCopy(link) }}
            />
          )}
          <CircleButton icon={icon} action={iconAction} />
        </View>
      }
    />
  )
}

type RowProps = Pick<SettingsRowProps, "text"> & {
  link?: string | null
  onCopy: (link: string) => void
  onPress: () => void
  icon: IconProps["name"]
  iconAction: { label: string; onPress: () => void }
}

/**
 * Fetches the link in advance. Browsers open the share sheet only directly in the click handler, so
 * there is no time to fetch the link after the tap.
 */
const useDirectLink = ({ id, link }: User) => {
  const getDirectDeepLink = useApi("getDirectDeepLink")
  const isMissing = !link
  useEffect(() => {
    if (isMissing)
      getDirectDeepLink({ userId: id }).catch(ignoreUnreachable("fetch the link to a profile"))
  }, [id, isMissing, getDirectDeepLink])
}

/** Returns a function that lets the viewer choose another end for the link to their profile. */
const useLinkEditor = ({ id, link, profileLink, linkAlias }: User) => {
  const updateUserLinkAlias = useApi("updateUserLinkAlias")
  const checkUserLinkAlias = useApi("checkUserLinkAlias")
  const getUser = useApi("getUser")
  const initial = linkAlias ?? ""
  return () =>
    editValue({
      title: userTexts.profileLink(),
      value: initial,
      schema: aliasSchema,
      inputProps: { autoCapitalize: "none" },
      renderHint: ({ value, error }) => (
        <LinkAvailability
          value={value}
          error={error}
          initial={initial}
          texts="member.profile.link"
          check={(linkAlias) => checkUserLinkAlias({ linkAlias })}
        />
      ),
      save: async (linkAlias) => {
        const oldUrls = [link ?? "", profileLink ?? ""].filter(Boolean)
        await updateUserLinkAlias({ linkAlias, oldUrls })
        const [, fetch] = getUser({ id, force: true })
        // The new link is saved, also if the profile can't be read again now.
        await fetch?.().catch(ignoreUnreachable("fetch the changed link"))
      },
    })
}

const aliasSchema = string()
  .max(MAX_USER_ALIAS_LENGTH, () => texts.profileLinkMaxError())
  .test(
    "valid",
    () => texts.profileLinkError(),
    (alias) => UserLinkAliasJSONSchema.isValidSync(alias),
  )

const blocks = {
  buttons: { flexDirection: "row", gap: 8 },
} satisfies StyleBlocks
