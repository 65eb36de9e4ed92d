export * from "./Analytics"
