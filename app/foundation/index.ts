export * from "./configuration"
