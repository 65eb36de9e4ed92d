export { NavigationProvider } from "./NavigationProvider"
