export * from "./configuration"
export * from "./constants"
export * from "./storage"
export * from "./texts"
