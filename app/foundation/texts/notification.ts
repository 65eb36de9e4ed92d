/*
 * Builds the table of texts for notifications, from invitations and new messages to payments,
 * subscriptions and appointments, along with the labels for muting. The entries are functions, so
 * the table can be created before a language is active, and a later call follows the language of
 * that moment. Most are made with `text`, which derives the required values from the placeholders
 * in the English default. The payment receipt uses `appText`, because it mentions the application,
 * and the text about a verified identity calls `translate` itself to take a plain name instead of
 * an object.
 */
import { appText } from "./appText"
import { text, translate } from "./text"

/**
 * The id, not the key, connects an entry with its translations: the subscription texts have ids
 * under "notification.payment.", and a changed id falls back to English until the translations
 * have it too. Equal defaults keep separate ids, such as the four titles "Payment receipt", so
 * each can be translated on its own. Subscription events have a title, a description and a longer
 * text without a suffix, which can need other values: `subscriptionRenewReminderDescription` takes
 * none, `subscriptionRenewReminder` takes `roomName`, `duration`, `amount` and `endDate`.
 * Placeholders carry no format, so amounts and dates must arrive ready to show.
 */
export const notification = {
  muteUser: text("notification.muteUser", "Mute user"),
  muteTopic: text("notification.muteTopic", "Mute topic"),
  muteGroup: text("notification.muteGroup", "Mute group"),
  muteChannel: text("notification.muteChannel", "Mute channel"),
  inviteToTopic: text(
    "notification.invite.topic",
    "{userName} invites you to #{topicName} in {roomName}",
  ),
  inviteToOpenRoom: text(
    "notification.invite.openRoom",
    "{userName} invites you to join {roomName}",
  ),
  inviteToClosedRoom: text(
    "notification.invite.closedRoom",
    "{userName} invites you to join closed {roomName}",
  ),
  mentionUser: text(
    "notification.mention.user",
    "{userName} has mentioned you in {topicOrRoomName}\n{message}",
  ),
  newMessage: text("notification.message.new", "{userName}: {message}"),
  newMessageProduct: text("notification.message.new.product", "{userName} posted a new product"),
  newMessageRedEnvelopeReceiver: text(
    "notification.message.new.redEnvelopeReceiver",
    "Red envelope",
  ),
  newMessageRedEnvelopeOwner: text(
    "notification.message.new.redEnvelopeOwner",
    "{userName} has opened your Red packet",
  ),
  attachments: text("notification.message.attachments", "{userName} sent a file"),
  bannedFromRoom: text("notification.room.banned", "You have been banned by the creator"),
  closedRoom: text("notification.room.closed", "Has been closed by the creator"),
  notificationChannel: text("notification.channel.name", "Notification channel"),
  reactionNotificationMessage: text(
    "notification.reaction.reactionNotificationMessage",
    "{senderName} reacted {emoji} to your post in {roomName}",
  ),
  verificationCodeTitle: text(
    "notification.verification.verificationCodeTitle",
    "Verification Code",
  ),
  verificationCodeMessage: text(
    "notification.verification.verificationCodeMessage",
    "Your code: {code}",
  ),
  identityVerification: text("notification.verification.title", "Identity verification"),
  // `identityVerificationText("Ann")` gives "Ann, your account was successfully verified." in
  // English. The arrow function matters: a direct call of `translate` would fix the text in the
  // language that is active while the module loads. Unlike `text`, `translate` takes the message
  // as a plain string, so the compiler doesn't compare `{ name }` with the placeholder. Whoever
  // renames one must rename the other, here and in the translations, or the name is missing from
  // the result. An empty name isn't treated specially and leaves the comma at the start.
  identityVerificationText: (name: string) =>
    translate("notification.verification.text", "{name}, your account was successfully verified.", {
      name,
    }),
  emailVerification: text("notification.emailVerification.title", "Email verification"),
  emailVerificationText: text(
    "notification.emailVerification.text",
    "Please, verify the email address that you've added.",
  ),
  paymentReceiptTitle: text("notification.payment.receiptTitle", "Payment receipt"),
  paymentReceiptMessage: appText(
    "notification.payment.receiptMessage",
    "Thanks for supporting {userName} in {0}! Your payment of {amount} was successfully sent. Details: {url}",
  ),
  productReceiptTitle: text("notification.product.receiptTitle", "Product receipt"),
  productReceiptMessage: text(
    "notification.product.receiptMessage",
    "Thanks! Your payment of {amount} was processed. {userName} will be in touch soon! Details: {url}",
  ),
  paymentDonationTitle: text("notification.payment.donationTitle", "Payment receipt"),
  paymentDonationMessage: text(
    "notification.payment.donationMessage",
    "Congratulations! You received a {amount} donation. Details: {url}",
  ),
  paymentTipTitle: text("notification.payment.tipTitle", "Payment receipt"),
  paymentTipMessage: text(
    "notification.payment.tipMessage",
    "Congratulations! You got tipped {amount} on {deepLink}. Get the deets: {url}",
  ),
  paymentSubscriptionTitle: text("notification.payment.subscriptionTitle", "New subscription"),
  paymentSubscriptionMessage: text(
    "notification.payment.subscriptionMessage",
    "Congratulations! {userName} just subscribed to your {roomType} {roomName} for {amount}. Get the deets: {url}",
  ),
  paymentAppointmentTitle: text("notification.payment.appointmentTitle", "Billing"),
  paymentAppointmentMessage: text(
    "notification.payment.appointmentMessage",
    "A payment in the amount of {amount} was made. Tap for details {url}",
  ),
  paymentAppointmentPatientTitle: text("notification.payment.appointmentPatientTitle", "Receipt"),
  paymentAppointmentPatientMessage: text(
    "notification.payment.appointmentPatientMessage",
    "Payment in the amount of {amount} to Dr. {userName} was successfully processed! Tap for details {url}",
  ),
  paymentReferralTitle: text("notification.payment.referralTitle", "Payment referral commission"),
  paymentReferralMessage: text(
    "notification.payment.referralMessage",
    "Congratulations! You just earned {amount} in referral commission. Get the deets: {url}",
  ),
  paymentEmailUpdateTitle: text("notification.payment.emailUpdateTitle", "Payment"),
  paymentEmailUpdateMessage: text(
    "notification.payment.emailUpdateMessage",
    "Hello, {userName}! You've just earned {amount} - congratulations! Please fill in your email address here {url} and our Payout Processing Team will contact you shortly",
  ),
  paymentProductTitle: text("notification.payment.productTitle", "Payment receipt"),
  paymentProductMessage: text(
    "notification.payment.productMessage",
    "Congratulations! You've just earned {amount} on {deepLink}. Details: {url}",
  ),
  paymentRedEnvelopeReceiverTitle: text(
    "notification.payment.paymentRedEnvelopeReceiverTitle",
    "Red envelope",
  ),
  paymentRedEnvelopeReceiverMessage: text(
    "notification.payment.paymentRedEnvelopeReceiverMessage",
    "Congratulations! The fortune found you! You have just received the red envelope with {amount} (≈{amountMbtc} mBTC) from {userName}. Details: {url}",
  ),
  paymentRedEnvelopeOwnerTitle: text(
    "notification.payment.paymentRedEnvelopeOwnerTitle",
    "Red packet",
  ),
  paymentRedEnvelopeOwnerMessage: text(
    "notification.payment.paymentRedEnvelopeOwnerMessage",
    "{userName} has opened your Red Packet on {deepLink}",
  ),
  paymentChangedProductTitle: text("notification.payment.changedProductTitle", "Changed product"),
  paymentChangedProductMessage: text(
    "notification.payment.changedProductMessage",
    "Your product was changed by {adminName}. Details: {url}",
  ),
  subscriptionPlanDeactivatedTitle: text(
    "notification.payment.subscriptionPlanDeactivatedTitle",
    "Subscription",
  ),
  subscriptionPlanDeactivatedDescription: text(
    "notification.payment.subscriptionPlanDeactivatedDescription",
    "Subscription plan {planName} of the {roomType} {roomName} was deactivated by creator.",
  ),
  subscriptionPlanDeactivated: text(
    "notification.payment.subscriptionPlanDeactivated",
    "Subscription plan {planName} of the {roomType} {roomName} was deactivated by creator. You will automatically lose access to the content at the end of the billing period.",
  ),
  subscriptionRenewReminderTitle: text(
    "notification.payment.subscriptionRenewReminderTitle",
    "Subscription Renewal",
  ),
  subscriptionRenewReminderDescription: text(
    "notification.payment.subscriptionRenewReminderDescription",
    "Your subscription will automatically renew soon. Tap for details",
  ),
  subscriptionRenewReminder: text(
    "notification.payment.subscriptionRenewReminder",
    "Your subscription to {roomName} - {duration} will automatically renew soon. Your default payment source will be charged {amount}. Your subscription will renew on {endDate}.",
  ),
  subscriptionRenewFailedTitle: text(
    "notification.payment.subscriptionRenewFailedTitle",
    "Subscription",
  ),
  subscriptionRenewFailedDescription: text(
    "notification.payment.subscriptionRenewFailedDescription",
    "The automatic payment to renew subscription has failed. Tap for details.",
  ),
  subscriptionRenewFailed: text(
    "notification.payment.subscriptionRenewFailed",
    "The automatic payment to renew your subscription to {roomName} has failed. Your subscription has been canceled. Please resubscribe if you want to have the access to this content.",
  ),
  subscriptionPaymentFailedTitle: text(
    "notification.payment.subscriptionPaymentFailedTitle",
    "Subscription",
  ),
  subscriptionPaymentFailedDescription: text(
    "notification.payment.subscriptionPaymentFailedDescription",
    "The automatic payment to renew subscription has failed. Tap for details.",
  ),
  subscriptionPaymentFailed: text(
    "notification.payment.subscriptionPaymentFailed",
    "The automatic payment of your subscription to {roomName} has failed. Details {url}",
  ),
  subscriptionRenewSuccessTitle: text(
    "notification.payment.subscriptionRenewSuccessTitle",
    "Subscription",
  ),
  subscriptionRenewSuccessDescription: text(
    "notification.payment.subscriptionRenewSuccessDescription",
    "Your subscription has been successfully renewed. Tap for details.",
  ),
  subscriptionRenewSuccess: text(
    "notification.payment.subscriptionRenewSuccess",
    "Your subscription to {roomName} - {duration} has been successfully renewed.",
  ),
  subscriptionReceiptTitle: text("notification.payment.subscriptionReceiptTitle", "Receipt"),
  subscriptionReceiptDescription: text(
    "notification.payment.subscriptionReceiptDescription",
    "Your payment  for subscription of {amount} was successfully processed. Tap for details.",
  ),
  subscriptionReceipt: text(
    "notification.payment.subscriptionReceipt",
    "Thank you for subscribing to {roomName}! Your payment of {amount} was successfully processed. Details: {url}",
  ),
  subscriptionUpdatedTitle: text("notification.payment.subscriptionUpdatedTitle", "Subscription"),
  subscriptionUpdatedDescription: text(
    "notification.payment.subscriptionUpdatedDescription",
    "Your subscription plan has been changed successfully. Tap for details.",
  ),
  subscriptionUpdated: text(
    "notification.payment.subscriptionUpdated",
    "Your subscription plan to {roomName} has been changed successfully from {oldPlanName} {oldDuration} {oldPrice} to {newPlanName} {newDuration} {newPrice}",
  ),
  subscriptionCanceledTitle: text("notification.payment.subscriptionCanceledTitle", "Subscription"),
  subscriptionCanceledDescription: text(
    "notification.payment.subscriptionCanceledDescription",
    "Your subscription will be canceled at the end of the billing period. Tap for details.",
  ),
  subscriptionCanceled: text(
    "notification.payment.subscriptionCanceled",
    "Your subscription  to {roomName} - {duration} will be canceled at the end of the billing period on {endDate}. After this date, you’ll no longer have access to this content.",
  ),
  endTrialPeriodTitle: text("notification.payment.endTrialPeriodTitle", "Subscription"),
  endTrialPeriodDescription: text(
    "notification.payment.endTrialPeriodDescription",
    "Your trial period is ending soon. Tap for details.",
  ),
  endTrialPeriod: text(
    "notification.payment.endTrialPeriod",
    "Your trial period to {roomName} - {duration} is ending on {trialDateEnd}. You have an upcoming subscription payment of {amount} which will take place on {subscriptionStartingDate}.",
  ),
  appointmentReminderTitle: text("notification.appointment.reminderTitle", "Important reminder"),
  appointmentReminderText: text(
    "notification.appointment.reminderText",
    "This is a reminder that you have an appointment {startTime}.",
  ),
  appointmentTitle: text("notification.appointment.appointmentTitle", "Appointment"),
  appointmentText: text(
    "notification.appointment.appointmentText",
    "You received a new appointment",
  ),
}
