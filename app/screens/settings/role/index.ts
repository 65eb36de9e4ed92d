export { SettingsACLScreen } from "./SettingsACLScreen"
