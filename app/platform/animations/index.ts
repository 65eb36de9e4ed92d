export { AfterPaint } from "./AfterPaint"
export {
  type AnimationOptions,
  type Easing,
  type Frame,
  isMotionReduced,
  runAnimation,
} from "./runAnimation"
export { whenPainted } from "./whenPainted"
