export { type StickedButton, StickedButtons } from "./StickedButtons"
