export * from "./attachments"
export * from "./audio"
export * from "./viewer"
