import type { PropsWithChildren } from "react"
import { Loader, Screen, TitleHeader } from "@/ui"
import { texts } from "./texts"

/** The header and frame of the forward screens. Without content, the data is still loading. */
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
    {children ?? <Loader />}
  </Screen>
)
