import { useApi, useGuestHandler } from "@/data/hooks"
import { AboutJSONSchema, type User, VisibleTextJSONSchema } from "@/data/protocol"
import {
  alertFailure,
  DISABLE_USERNAME_EDIT,
  isHIX,
  isYulp,
  MAX_USER_ABOUT_LENGTH,
  MAX_USER_NAME_LENGTH,
  UserType,
  user as userTexts,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { editValue } from "@/screens/edit"
import { LinkRow, SwitchRow } from "@/ui"
import type { ReportingProfileProps } from "../ProfileProps"
import { ValueLine } from "../ValueLine"
import { Email } from "./Email"
import { ProfileLinks } from "./ProfileLinks"
import { SpecializationLine } from "./SpecializationLine"
import { texts } from "./texts"
import { VerificationStatus } from "./VerificationStatus"

/** The name, the links and the texts of the user, and the viewer's relation to them. */
export const ProfileInfo = ({ user, viewer, isOwn, showBanner }: ProfileInfoProps) => (
  <>
    <VerificationStatus user={user} />
    {isOwn ? <Name user={user} /> : <Mute user={user} />}
    <ProfileLinks user={user} viewer={viewer} isOwn={isOwn} showBanner={showBanner} />
    {(isOwn || user.about) && <About user={user} isOwn={isOwn} />}
    {isOwn && !isHIX && <Shortcuts user={user} />}
    {user.type === UserType.DOCTOR && Boolean(user.specializationId) && (
      <SpecializationLine user={user} isOwn={isOwn} />
    )}
    {isOwn && isYulp && <Email user={user} showBanner={showBanner} />}
  </>
)

type ProfileInfoProps = ReportingProfileProps & { viewer: User }

const Name = ({ user: { name } }: { user: User }) => {
  const updateProfile = useApi("updateProfile")
  const edit = () =>
    editValue({
      title: userTexts.name(),
      value: name ?? "",
      schema: VisibleTextJSONSchema,
      inputProps: { maxLength: MAX_USER_NAME_LENGTH },
      save: (name) => updateProfile({ name }),
    })
  return (
    <ValueLine
      headlineText={userTexts.name()}
      text={name}
      labelTestName="name_data"
      onPress={DISABLE_USERNAME_EDIT ? undefined : edit}
    />
  )
}

const Mute = ({ user: { id, muted } }: { user: User }) => {
  const toggleMute = useApi("toggleUserNotificationsPreferences")
  const { isGuestViewer } = useGuestHandler()
  return (
    <SwitchRow
      text={userTexts.mute()}
      value={muted}
      disabled={isGuestViewer}
      onChange={() => alertFailure(toggleMute({ id }))}
    />
  )
}

const About = ({ user: { about }, isOwn }: { user: User; isOwn: boolean }) => {
  const updateProfile = useApi("updateProfile")
  const edit = () =>
    editValue({
      title: userTexts.about(),
      value: about ?? "",
      schema: AboutJSONSchema,
      inputProps: { maxLength: MAX_USER_ABOUT_LENGTH, multiline: true },
      save: (about) => updateProfile({ about }),
    })
  return (
    <ValueLine
      headlineText={userTexts.about()}
      text={about || userTexts.noAbout()}
      isMissing={!about}
      labelTestName="about_data"
      onPress={isOwn ? edit : undefined}
    />
  )
}

const Shortcuts = ({ user: { followingCount, followersCount } }: { user: User }) => {
  const { guestHandler } = useGuestHandler()
  return (
    <>
      <LinkRow
        text={texts.people()}
        description={texts.peopleDescription({ 0: followingCount ?? 0, 1: followersCount ?? 0 })}
        icon="contacts"
        iconSize={22}
        onPress={guestHandler(() => Navigation.navigate("People"))}
      />
      <LinkRow
        text={texts.appointment()}
        icon="calendar"
        iconSize={20}
        onPress={guestHandler(() => Navigation.navigate("AppointmentCalendar"))}
      />
    </>
  )
}
