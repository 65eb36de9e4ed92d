export { AppLoadingScreen } from "./AppLoadingScreen"
