export { getSettingRoute } from "./getSettingRoute"
export { askToTakeOver, isOpenElsewhere, resumeSession } from "./resumeSession"
export { switchAccount } from "./switchAccount"
