export * from "./Navigation"
