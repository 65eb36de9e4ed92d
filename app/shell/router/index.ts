export { findRoute } from "./links"
export { NavigationProvider } from "./NavigationProvider"
