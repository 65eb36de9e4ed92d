export * from "./EventEmitter"
