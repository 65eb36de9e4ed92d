export { Onboarding } from "./Onboarding"
export { takePendingTutorial } from "./takePendingTutorial"
