export * from "./Analytics"
export * from "./ErrorTracker"
