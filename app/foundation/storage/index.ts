export { Storage, TabStorage } from "@/platform/storage"
export * from "./SharedStorage"
export * from "./storageKeys"
export * from "./takePendingTutorial"
