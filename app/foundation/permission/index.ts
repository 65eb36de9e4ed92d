export * from "./Permission"
