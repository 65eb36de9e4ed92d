export { SettingsMySubscriptionScreen } from "./SettingsMySubscriptionScreen"
