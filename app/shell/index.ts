export { App } from "./App"
export { preloadFirstScreen } from "./router"
