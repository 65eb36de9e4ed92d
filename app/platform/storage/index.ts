import { KeyValueStore } from "./KeyValueStore"

export { connectionTo, resultOf } from "./connectionTo"
export { inTurn } from "./inTurn"
export { KeyValueStore } from "./KeyValueStore"
export { SecureStorage } from "./SecureStorage"
export { TabStorage } from "./TabStorage"

/**
 * Asks the browser to keep everything when it runs out of space. Some browsers ask the user, so call
 * it when they know what is stored.
 */
export const protectStorage = async (): Promise<void> => {
  await navigator.storage?.persist?.().catch(() => {})
}

/** The application's private store. */
export const Storage = new KeyValueStore("storage")
