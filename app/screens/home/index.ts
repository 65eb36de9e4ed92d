export { General } from "./General"
export { texts } from "./texts"
export { waitForEntities } from "./waitForEntities"
