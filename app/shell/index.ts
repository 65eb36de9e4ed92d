export { App } from "./App"
