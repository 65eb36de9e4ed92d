export * from "./device"
export * from "./fontScale"
export * from "./statusBar"
export * from "./uniqueDeviceId"
