export {
  getUpdateState,
  lookForUpdate,
  onUpdateStateChange,
  runningVersion,
  type UpdateState,
} from "./newVersion"
export { restart, restartForNewVersion } from "./restart"
export { hasUnsavedWork, holdUnsavedWork, useUnsavedWork, whenSaved } from "./unsavedWork"
