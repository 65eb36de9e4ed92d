import { View } from "react-native"
import { useGetUser, useGetViewer, useGuestHandler, useLocale } from "@/data/hooks"
import { DISABLE_USER_SOCIALS, UserType } from "@/foundation"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { EmptyMessage, SettingsScreen, type StyleBlocks, TipMessage, useTip } from "@/ui"
import { AliasButton } from "./AliasButton"
import { Account } from "./account/Account"
import { BankAccount } from "./doctor/BankAccount"
import { Office } from "./doctor/Office"
import { ProfileInfo } from "./info/ProfileInfo"
import { ProfileMedia } from "./media/ProfileMedia"
import { messages } from "./messages"
import { OwnRooms, PublicRooms } from "./rooms/ProfileRooms"
import { SocialLinks } from "./socials/SocialLinks"

/** The profile of a user. Viewers can edit their own. */
export const MemberProfileScreen = () => {
  const { id } = useRouteParameters("MemberProfile")
  // The screen can get the id of another user while it is open, who has to be fetched as well.
  return <MemberProfile key={id} id={id} />
}

const MemberProfile = ({ id }: { id: string }) => {
  useLocale()
  const { data: user, loading } = useGetUser({ id, force: true })
  const { data: viewer } = useGetViewer()
  const { guestHandler } = useGuestHandler()
  const [tip, showTip] = useTip()
  const isOwn = id === viewer?.id
  const isReady = user && viewer && !loading
  const profile = { user: user!, isOwn, showTip }
  return (
    <SettingsScreen
      testID="member_profile_screen"
      title={isOwn ? messages.headline() : (user?.visibleAs ?? "")}
      loading={loading}
      onBack={guestHandler(() => Navigation.back(), true)}
      headerAction={isReady && !isOwn && <AliasButton user={user} />}
      banner={
        <View style={blocks.banner}>
          <TipMessage {...tip} isVisible={Boolean(tip)} isSlideDown style={blocks.tip} />
        </View>
      }
    >
      {isReady ? (
        <>
          <ProfileMedia {...profile} />
          <ProfileInfo {...profile} viewer={viewer} />
          {isOwn && user.type === UserType.DOCTOR && <BankAccount {...profile} />}
          {user.type === UserType.DOCTOR && <Office {...profile} />}
          {isOwn ? <OwnRooms /> : <PublicRooms userId={id} />}
          {!DISABLE_USER_SOCIALS && <SocialLinks {...profile} />}
          <Account {...profile} />
        </>
      ) : (
        <EmptyMessage>{messages.emptyWarn()}</EmptyMessage>
      )}
    </SettingsScreen>
  )
}

const blocks = {
  // Covers the profile instead of moving it.
  banner: { height: 0, zIndex: 1 },
  tip: { position: "absolute", top: 0, right: 0, left: 0 },
} satisfies StyleBlocks
