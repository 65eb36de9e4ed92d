export type { BottomBarProps, ComposerHandle } from "./types"
