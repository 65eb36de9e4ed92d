export { SlideTooltip, type SlideTooltipProps } from "./SlideTooltip"
export { Tooltip, type TooltipProps } from "./Tooltip"
