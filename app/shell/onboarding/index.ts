export { takePendingTutorial } from "./takePendingTutorial"
