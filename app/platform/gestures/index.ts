export { type DragHandlers, followDrag } from "./followDrag"
export { followHold, type HoldHandlers, type Way } from "./followHold"
export { ZoomPager, type ZoomPagerProps } from "./ZoomPager"
