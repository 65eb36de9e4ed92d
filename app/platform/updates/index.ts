export {
  getUpdateState,
  lookForUpdate,
  onUpdateStateChange,
  runningVersion,
  type UpdateState,
} from "./newVersion"
export { restart, restartForNewVersion } from "./restart"
export {
  discardScreenWork,
  findScreenWork,
  forgetUnsavedWork,
  hasUnsavedWork,
  holdUnsavedWork,
  useAskBeforeLeaving,
  useUnsavedWork,
  whenSaved,
} from "./unsavedWork"
