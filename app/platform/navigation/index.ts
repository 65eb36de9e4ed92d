export { interceptBack } from "./interceptBack"
export * from "./Navigation"
export * from "./screen"
