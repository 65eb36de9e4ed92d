export { bringIntoSight } from "./bringIntoSight"
export { followSideways, type SidewaysDrag } from "./followSideways"
export { holdPlace } from "./holdPlace"
