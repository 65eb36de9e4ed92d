export {
  getUpdateState,
  lookForUpdate,
  onUpdateStateChange,
  runningVersion,
  type UpdateState,
} from "./newVersion"
export { restart, restartForNewVersion } from "./restart"
export {
  discardWork,
  findWork,
  forgetUnsavedWork,
  hasUnsavedWork,
  holdUnsavedWork,
  SheetId,
  useAskBeforeLeaving,
  useUnsavedWork,
  whenSaved,
} from "./unsavedWork"
