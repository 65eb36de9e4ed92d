export * from "./configuration"
export * from "./constants"
