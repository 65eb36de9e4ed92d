export { AuthGreetingScreen } from "./AuthGreetingScreen"
