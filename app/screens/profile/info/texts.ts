/*
 * Supplies translatable wording for link and email editing in the profile, as calls to text with a
 * lookup key and an English default. Five entries, from the two link errors to the calendar and
 * people texts, have the same keys and defaults in messages.ts beside it, so a changed wording has
 * to be changed in both.
 */
import { text } from "@/foundation"

/**
 * Placeholders differ in kind: duplicateEmail expects a value named email, while peopleDescription
 * takes two values by position.
 */
export const texts = {
  profileLinkError: text(
    "member.profile.member-info.profileLinkError",
    "This must be at least 6 characters",
  ),
  profileLinkMaxError: text(
    "member.profile.member-info.profileLinkMaxError",
    "This must be at less 128 characters",
  ),
  contactUs: text(
    "member.profile.info.contactUs",
    "If you can't find your specialization, please contact us:",
  ),
  incorrectEmail: text("member.profile.member-info.incorrectEmail", "Incorrect email"),
  duplicateEmail: text("member.profile.member-info.duplicateEmail", "Email {email} already exists"),
  alertChangeEmailTitle: text(
    "member.profile.member-info.alertChangeEmailTitle",
    "Changing your email.",
  ),
  alertChangeEmailText: text(
    "member.profile.member-info.alertChangeEmailText",
    "Changing your email removes your verification status. You will need to repeat the verification process with this new email.",
  ),
  pleaseVerifyEmail: text(
    "member.profile.member-info.pleaseVerifyEmail",
    "Please, verify the email address that you’ve added by pressing the button in the mail we’ve sent you.",
  ),
  sentVerificationEmail: text(
    "member.profile.member-info.sentVerificationEmail",
    "Sent verification email. Check your email inbox.",
  ),
  appointment: text("member.profile.member-info.appointment", "My calendar"),
  people: text("member.profile.member-info.people", "People"),
  peopleDescription: text(
    "member.profile.member-info.peopleDescription",
    "{0} Following | {1} Followers",
  ),
}
