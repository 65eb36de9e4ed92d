export { BottomBar } from "./BottomBar"
export * from "./dropdowns"
export { useResendMessage } from "./sending/useResendMessage"
export type { BottomBarProps, ComposerHandle } from "./types"
