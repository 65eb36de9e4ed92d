export { PrivacyAndSecurity } from "./PrivacyAndSecurity"
