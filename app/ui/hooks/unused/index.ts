export { type CallState, useCallState } from "./useCallState"
export { usePrevious } from "./usePrevious"
export { useTimeAgo } from "./useTimeAgo"
