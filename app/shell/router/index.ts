export { findRoute } from "./links"
export { NavigationProvider } from "./NavigationProvider"
export { isSignInRoute } from "./routes"
