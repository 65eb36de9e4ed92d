export {
  baseActionType,
  DEFAULT_ACTION_SIZE,
  type SwipeAction,
  type SwipeActionEvent,
} from "./actions"
export { SwipeableRow, type SwipeableRowProps } from "./SwipeableRow"
