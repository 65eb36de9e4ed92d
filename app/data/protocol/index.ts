export * from "./database"
export * from "./rest"
export * from "./schemas"
export * from "./socket"
