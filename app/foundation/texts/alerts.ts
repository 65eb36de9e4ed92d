/*
 * Holds the English wording of alerts, each paired with the id under which a language's catalog
 * can supply a translation. The entries are functions, not strings: a text is put together when it
 * is called, with the values for its placeholders. One entry goes through `appText`, which fills
 * in the application's name by itself; the others take everything they need from the caller. A
 * loaded catalog replaces the wording by id, and a language without texts shows the English given
 * here.
 */
import { appText } from "./appText"
import { text } from "./text"

/**
 * Ids needn't resemble the property names: `leaveUnsavedBody` has the id
 * "alert.leaveUnsaved.text". Keep an id as it is spelled, since a changed one no longer finds the
 * entry that a catalog has under the old one. Placeholder names bind callers and translations
 * alike, so rename them everywhere at once. In `selectMediaBody` the count picks the form and
 * replaces "#": 1 gives "more than 1 file", 5 gives "more than 5 files". In `closeRoomBody` one
 * `name` fills both places. `invalidQRCodeMessage` contains only "{0}", so its type leaves nothing
 * to pass and it is called without arguments.
 */
export const alerts = {
  selectMediaBody: text(
    "alert.selectMediaBody",
    "{count, plural, one {You can't select more than # file} other {You can't select more than # files}}",
  ),
  leaveRoomBody: text("alert.leaveRoomBody", "Are you sure you want to leave {name}?"),
  hasSubscriptionLeaveRoom: text(
    "alert.hasSubscriptionLeaveRoom",
    "You currently have an active subscription. If you want to leave the {roomName}, you should cancel the subscription.",
  ),
  unknownSubscriptionLeaveRoom: text(
    "alert.unknownSubscriptionLeaveRoom",
    "We can't check right now whether you have a subscription to {roomName}. If you left, you might still be charged for it. Please try again later.",
  ),
  blockUserBody: text("alert.blockUserBody", "Are you sure you want to block {name}?"),
  closeRoomBody: text(
    "alert.closeRoomBody",
    "Are you sure you want to delete {name}? {name} and all its contents including message history cannot be restored.",
  ),
  reportBody: text("alert.reportBody", "Are you sure you want to report this?"),
  reportDoneBody: text("alert.reportDoneBody", "Your report was sent"),
  reportFailedBody: text("alert.reportFailedBody", "Sorry, there is failure, please try again."),
  deleteTopicBodyAsOwner: text(
    "alert.deleteTopicBodyAsOwner",
    "Are you sure? This topic will be deleted from the carousel and topic list for all members. You will have to contact the admins of this group if you ever want to restore it.",
  ),
  deleteTopicBodyAsAdmin: text(
    "alert.deleteTopicBodyAsAdmin",
    "Are you sure? This topic will be deleted from the carousel and topic list for all members. As an admin, you will be able to restore it at any moment.",
  ),
  identityVerificationTitle: text("alert.identityVerification.title", "Identity verification"),
  identityVerificationBody: text(
    "alert.identityVerification.text",
    "Dear {name}. Every user on the platform goes through our mandatory verification process, which is done manually. After successful verification, You'll receive a notification letting you know that your account has been verified",
  ),
  enableBiometryTitle: text("alert.enableBiometry.title", "Do you want to allow to use biometry?"),
  enableBiometryBody: text("alert.enableBiometry.text", "You can use biometry to unlock the app."),
  dataNotSaved: text("alert.dataNotSaved", "Data will not be saved"),
  leaveUnsavedTitle: text("alert.leaveUnsaved.title", "Leave without saving?"),
  leaveUnsavedBody: text("alert.leaveUnsaved.text", "What you have entered will be lost."),
  leaveSavingTitle: text("alert.leaveSaving.title", "Leave while this is being saved?"),
  leaveSavingBody: text(
    "alert.leaveSaving.text",
    "If it can't be saved, what you have entered will be lost.",
  ),
  savingFailed: text("alert.savingFailed", "Saving has failed"),
  messageTooLongTitle: text("alert.messageTooLong.title", "Message Too Long"),
  messageTooLongBody: text(
    "alert.messageTooLong.text",
    "Your message should not exceed {limit} characters",
  ),
  appointmentAmountTitle: text("alert.appoinmentAmountTitle.title", "Appointment Amount"),
  appointmentAmountBody: text(
    "alert.appoinmentAmountBody.text",
    "You can receive the payment for Appointment by filling out the $ amount in the appointment.",
  ),
  appointmentAmountDismissAction: text(
    "alert.appoinmentAmountDismissAction.text",
    "Don’t remind me again",
  ),
  appointmentAmountEnterAmountAction: text(
    "alert.appoinmentAmountEnterAmountAction.text",
    "Enter Amount",
  ),
  invalidQRCodeTitle: text("alert.invalidQRCodeTitle.text", "Invalid QR Code"),
  invalidQRCodeMessage: appText(
    "alert.invalidQRCodeMessage.text",
    "This is an invalid {0} QR Code - please try a different one!",
  ),
  switchAccountTitle: text("alert.switchAccount.title", "Add account"),
  switchAccountMessage: text(
    "alert.switchAccount.message",
    "You will be logged out to go to another existing account or create a new one",
  ),
  invalidSwitchAccountTitle: text("alert.invalidSwitchAccount.title", "Failed to log in"),
  invalidSwitchAccountMessage: text(
    "alert.invalidSwitchAccount.message",
    "You will be logged in with your previous account",
  ),
}
