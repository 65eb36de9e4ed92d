/*
 * Loads a user by the id in the route and composes the profile from sections.
 * `MemberProfileScreen` handles loading and missing records, and mounts `Profile` only when both
 * user and viewer are known. `Profile` then derives what depends on the two, such as whether the
 * profile is the viewer's own, and passes it to the sections as one set of props.
 */
import { useApi, useGetUser, useGetViewer, useGuestHandler } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { DISABLE_USER_SOCIALS, UserType } from "@/foundation"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { FloatingBanner, MissingRecord, SettingsScreen, useBanner } from "@/ui"
import { AliasButton } from "./AliasButton"
import { Account } from "./account/Account"
import { BankAccount } from "./doctor/BankAccount"
import { Office } from "./doctor/Office"
import { ProfileInfo } from "./info/ProfileInfo"
import { ProfileMedia } from "./media/ProfileMedia"
import { OwnRooms, PublicRooms } from "./rooms/ProfileRooms"
import { SocialLinks } from "./socials/SocialLinks"
import { texts } from "./texts"

/** The profile of a user. Viewers can edit their own. */
export const MemberProfileScreen = () => {
  const { id } = useRouteParameters("MemberProfile")
  const { data: user, loading } = useGetUser({ id, force: true })
  const { data: viewer } = useGetViewer()
  // Returns a tuple whose second entry starts the request. It can be absent, hence the optional
  // call when the user loads again.
  const getUser = useApi("getUser")
  // A user who is already stored isn't shown while loading, but does supply the title below.
  if (user && viewer && !loading) return <Profile user={user} viewer={viewer} />
  return (
    <SettingsScreen title={user ? titleOf(user, viewer) : ""} loading={loading}>
      <MissingRecord
        iconName="person-filled"
        description={texts.emptyWarn()}
        load={() => getUser({ id, force: true })[1]?.()}
      />
    </SettingsScreen>
  )
}

const Profile = ({ user, viewer }: { user: User; viewer: User }) => {
  const { guestHandler } = useGuestHandler()
  // Shared by the sections, so their messages appear in one place on the screen.
  const [banner, showBanner] = useBanner()
  const isOwn = user.id === viewer.id
  const isDoctor = user.type === UserType.DOCTOR
  const profile = { user, isOwn, showBanner }
  return (
    <SettingsScreen
      testID="member_profile_screen"
      title={titleOf(user, viewer)}
      onBack={guestHandler(() => Navigation.back(), true)}
      headerAction={!isOwn && <AliasButton user={user} />}
      banner={<FloatingBanner banner={banner} />}
    >
      <ProfileMedia {...profile} />
      <ProfileInfo {...profile} viewer={viewer} />
      {isDoctor && isOwn && <BankAccount {...profile} />}
      {isDoctor && <Office {...profile} />}
      {isOwn ? <OwnRooms /> : <PublicRooms userId={user.id} />}
      {!DISABLE_USER_SOCIALS && <SocialLinks {...profile} />}
      <Account {...profile} />
    </SettingsScreen>
  )
}

/**
 * Until the viewer is known, the ids can't match, so even the own profile is titled with the
 * user's name.
 */
const titleOf = (user: User, viewer: User | undefined): string =>
  user.id === viewer?.id ? texts.headline() : user.visibleAs
