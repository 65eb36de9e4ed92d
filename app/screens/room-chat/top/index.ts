export type { TopBarProps, TopBarTopic } from "./types"
