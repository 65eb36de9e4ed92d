import { common } from "@/foundation"
import { Overlay } from "@/ui"
import { Content, type ContentProps } from "./Content"

/**
 * A small dialog in which the author of a post chooses whether it is free, and its price. No screen
 * opens it: the chat has a whole screen for paid posts, `PaidPostScreen`.
 */
export const PayPerPost = ({ isOpen, ...rest }: PayPerPostProps) => {
  return (
    <Overlay
      centered
      isVisible={isOpen}
      onClose={rest.onHide}
      accessibilityLabel={common.thisPostIs()}
      testID="pay_per_post"
    >
      <Content {...rest} />
    </Overlay>
  )
}

export type PayPerPostProps = ContentProps & { isOpen: boolean }
