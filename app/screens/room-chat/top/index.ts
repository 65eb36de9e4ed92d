export { TopBar } from "./TopBar"
export type { TopBarProps, TopBarTopic } from "./types"
