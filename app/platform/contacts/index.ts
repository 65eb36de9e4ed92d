export * from "./addressBook"
