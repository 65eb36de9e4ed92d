export { findRoute } from "./links"
export { NavigationProvider } from "./NavigationProvider"
export { preloadFirstScreen } from "./preloadFirstScreen"
