export { AnimatedView, type AnimatedViewProps } from "./AnimatedView"
export { type AnimationName, AnimationPresets } from "./animations"
export { EnteringRow, followOpening } from "./EnteringRow"
