/*
 * Fades a view in; the animation and easing follow the spread props, which therefore can't replace
 * them.
 */
import type { ViewProps } from "react-native"
import { AnimatedView } from "../animations"

export const FadeInView = ({ duration = 300, ...rest }: FadeInViewProps) => (
  <AnimatedView {...rest} animation="fadeIn" duration={duration} easing="ease-in-out" />
)

export type FadeInViewProps = ViewProps & { duration?: number }
