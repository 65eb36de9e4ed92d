export { interceptBack } from "./interceptBack"
export * from "./Navigation"
export * from "./screen"
export { showAddress } from "./showAddress"
