import type { PropsWithChildren } from "react"
import { Header, Screen, type StyleBlocks, Text, useStyles } from "@/ui"
import { messages } from "./messages"

/** The header and frame of the forward screens. Shown without content while the data is loading. */
export const ForwardFrame = ({
  isMoveToTopic = false,
  children,
}: PropsWithChildren<{ isMoveToTopic?: boolean }>) => {
  const [styles] = useStyles([blocks])
  return (
    <Screen testID="room_forward_message_screen">
      <Header
        testID="room_edit_header"
        backType="ARROW"
        centerComponent={
          <Text testID="forward_name_text" role="heading" numberOfLines={1} style={styles.title}>
            {isMoveToTopic ? messages.headlineMove() : messages.headline()}
          </Text>
        }
      />
      {children}
    </Screen>
  )
}

const blocks = {
  title: { fontSize: "$largeFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
