export { SettingsLanguageScreen } from "./SettingsLanguageScreen"
