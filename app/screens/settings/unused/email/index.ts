export { SettingsEmailScreen } from "./SettingsEmailScreen"
