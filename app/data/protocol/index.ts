export * from "./schemas"
