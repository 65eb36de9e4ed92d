import { KeyValueStore } from "./KeyValueStore"

export { connectionTo } from "./connectionTo"
export { inTurn } from "./inTurn"
export { KeyValueStore } from "./KeyValueStore"
export { SecureStorage } from "./SecureStorage"

/** The application's private store. */
export const Storage = new KeyValueStore("storage")
