/*
 * Pairs the translation keys of the account popups and of the question about unsent messages with
 * their English wording, as functions that are called where the text is needed.
 */
import { text } from "@/foundation"

/**
 * logOut labels both the popup's button and the destructive button of the question, so a change
 * shows in both places.
 */
export const texts = {
  switchAccount: text("settings.switch-account.headline", "Switch account"),
  addAccount: text("settings.switch-account.add-account", "Add account"),
  loggingOut: text("settings.logout-account.headline", "Logging out"),
  allAccounts: text("settings.logout-account.logout-all", "All accounts"),
  logOut: text("settings.logout-account.logout-action", "Log out"),
  unsentTitle: text("settings.logout-account.unsent-title", "Unsent messages"),
  unsentText: text(
    "settings.logout-account.unsent-text",
    "Some of your messages have not been sent yet. If you log out, they will be deleted.",
  ),
}
