export { BottomBar } from "./BottomBar"
export { isAddTopicRestricted } from "./roomRules"
export { useResendMessage } from "./sending/useResendMessage"
export type { BottomBarProps, ComposerHandle } from "./types"
