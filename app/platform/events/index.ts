export * from "./EventEmitter"
export * from "./nextTask"
