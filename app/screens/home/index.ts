export { General } from "./General"
export { messages } from "./messages"
export { waitForEntities } from "./waitForEntities"
