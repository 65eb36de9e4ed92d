export * from "./rest"
export * from "./schemas"
