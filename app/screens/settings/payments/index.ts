export { SettingsPaymentSectionScreen } from "./SettingsPaymentSectionScreen"
