export { Animatable, type AnimatableViewProps } from "./Animatable"
