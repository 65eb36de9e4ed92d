import type { PropsWithChildren } from "react"
import { Header, Screen, type StyleBlocks, Text, useStyles } from "@/ui"
import { messages } from "./messages"

/** The screen of the choice, also while there is nothing to choose from. */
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
