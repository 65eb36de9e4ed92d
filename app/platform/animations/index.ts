export { type AnimationOptions, type Easing, type Frame, runAnimation } from "./runAnimation"
