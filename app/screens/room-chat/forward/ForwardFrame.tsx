import type { PropsWithChildren } from "react"
import { Screen, TitleHeader } from "@/ui"
import { messages } from "./messages"

/** The header and frame of the forward screens. Shown without content while the data is loading. */
export const ForwardFrame = ({
  isMoveToTopic = false,
  children,
}: PropsWithChildren<{ isMoveToTopic?: boolean }>) => (
  <Screen testID="room_forward_message_screen">
    <TitleHeader
      title={isMoveToTopic ? messages.headlineMove() : messages.headline()}
      testID="room_edit_header"
      titleTestID="forward_name_text"
    />
    {children}
  </Screen>
)
