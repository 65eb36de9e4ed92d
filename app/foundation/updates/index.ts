export { type AvailableUpdate, type UpdateInfo, Updater } from "./Updater"
