import { AnimatedView, Icon } from "@/ui"
import { fadeInLeft, swing } from "./keyframes"

/** A swinging trash can, shown when a recording is cancelled. */
export const RemoveIcon = () => (
  <AnimatedView animation={fadeInLeft} duration={300}>
    <AnimatedView animation={swing} duration={3000} direction="alternate" iterationCount="infinite">
      <Icon testID="microphone_button" name="trash-bold" size={24} color="$errorColor" />
    </AnimatedView>
  </AnimatedView>
)
