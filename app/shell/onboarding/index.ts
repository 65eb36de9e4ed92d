export { Onboarding } from "./Onboarding"
