export { Logger } from "@/platform/analytics"
export { App } from "./App"
export { findFirstScreen } from "./findFirstScreen"
