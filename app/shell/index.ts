export { App } from "./App"
export { findFirstScreen } from "./findFirstScreen"
