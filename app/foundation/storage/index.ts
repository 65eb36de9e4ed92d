export { Storage } from "@/platform/storage"
export * from "./SharedStorage"
export * from "./storageKeys"
