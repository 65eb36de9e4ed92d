export * from "./permissions"
