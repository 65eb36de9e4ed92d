// A component is written as the comment in theme/useStyles.ts shows.
export * from "./components"
export * from "./icons"
export * from "./theme"
