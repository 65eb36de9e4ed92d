export * from "./components"
