export { AuthCongratulationScreen } from "./congratulation/AuthCongratulationScreen"
export { AuthGreetingScreen } from "./greeting/AuthGreetingScreen"
// The phone is the only way to sign in so far.
export { AuthPhoneMethodScreen as AuthMethodScreen } from "./method/AuthPhoneMethodScreen"
export { SettingsViewerProfileScreen } from "./profile/SettingsViewerProfileScreen"
export { AuthTutorialsScreen } from "./tutorials/AuthTutorialsScreen"
export { AuthPhoneVerificationScreen as AuthVerificationScreen } from "./verification/AuthPhoneVerificationScreen"
