export * from "./device"
export * from "./fontScale"
export * from "./uniqueDeviceId"
