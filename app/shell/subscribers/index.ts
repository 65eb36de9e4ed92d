export { AuthSubscribe } from "./AuthSubscribe"
export { getSettingRoute, initialRouteName } from "./getSettingRoute"
export { LinkSubscribe } from "./LinkSubscribe"
export { StorageSubscribe } from "./StorageSubscribe"
