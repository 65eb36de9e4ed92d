export { SettingsPinScreen } from "./SettingsPinScreen"
