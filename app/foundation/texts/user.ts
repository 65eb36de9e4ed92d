/*
 * Builds the labels for a user's profile, its contact details and the actions on it, such as
 * banning, muting and inviting. Most are fixed words; `since` gets the application's name from
 * `appText`, and `reacted` picks a plural form by its number.
 */
import { appText } from "./appText"
import { text } from "./text"

/**
 * In `reacted`, "#" stands for the count: 1 gives "one member reacted" and 5 gives "5 members
 * reacted". The type accepts only a number for it.
 */
export const user = {
  ban: text("user.ban", "Ban"),
  unban: text("user.unban", "Unban"),
  mobile: text("user.mobile", "Mobile"),
  email: text("user.email", "Email"),
  name: text("user.name", "Username"),
  firstName: text("user.firstName", "First Name"),
  lastName: text("user.lastName", "Last Name"),
  since: appText("user.since", "{0} user since"),
  profileLink: text("user.profileLink", "Profile Link"),
  profileLinkForViewer: text(
    "user.profileLinkForViewer",
    "Profile Link (tap to modify, tap icon to share)",
  ),
  profileLinkForNotOwner: text("user.profileLinkForNotOwner", "Profile Link (tap to share)"),
  about: text("user.about", "About Me"),
  mute: text("user.mute", "Mute notifications"),
  unmute: text("user.unmute", "Unmute notifications"),
  direct: text("user.dm", "1-on-1 Group"),
  inviteToTopic: text("user.invite.topic", "Invite to a topic"),
  reacted: text(
    "user.message.reacted",
    "{count, plural, one {one member reacted} other {# members reacted}}",
  ),
  noAbout: text("user.noAbout", "Add a couple of sentences about yourself"),
  specialization: text("user.specialization", "Specialization"),
  initialUsername: text("user.initialUsername", "Initial Username"),
  doctorTitle: text("user.doctor", "Dr."),
}
