export { findRoute } from "./links"
export { NavigationProvider } from "./NavigationProvider"
export { preloadRoute } from "./preloadRoute"
export { isRoomRoute, isSignInRoute } from "./routes"
