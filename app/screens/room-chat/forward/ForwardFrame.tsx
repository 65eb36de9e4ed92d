import type { PropsWithChildren } from "react"
import { Screen, TitleHeader } from "@/ui"
import { texts } from "./texts"

/** The header and frame of the forward screens. Shown without content while the data is loading. */
export const ForwardFrame = ({
  isMoveToTopic = false,
  children,
}: PropsWithChildren<{ isMoveToTopic?: boolean }>) => (
  <Screen testID="room_forward_message_screen">
    <TitleHeader
      title={isMoveToTopic ? texts.headlineMove() : texts.headline()}
      testID="room_edit_header"
      titleTestID="forward_name_text"
    />
    {children}
  </Screen>
)
