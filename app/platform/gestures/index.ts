export { type DragHandlers, followDrag } from "./followDrag"
export { followHold, type HoldHandlers, type Way } from "./followHold"
export { holdSwipes, type Swipe } from "./holdSwipes"
export { ZoomPager, type ZoomPagerProps } from "./ZoomPager"
