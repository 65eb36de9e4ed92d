import { View } from "react-native"
import { common, controls } from "@/foundation"
import { Icon, Input, Loader, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"

/**
 * The field for a comment on the forwarded messages, or for the name of a new topic to move them
 * to.
 */
export const ForwardInput = ({
  text,
  isTopicName,
  isReady,
  isBusy,
  onChangeText,
  onSubmit,
}: ForwardInputProps) => {
  const [styles] = useStyles([blocks])
  const field = { value: text, disabled: isBusy, onChangeText, inputContainerStyle: blocks.line }
  return (
    <View style={styles.bar}>
      {isTopicName ? (
        <Input
          {...field}
          autoFocus
          maxLength={LONGEST_NAME}
          placeholder={common.createNewTopic()}
          // Keeps the focus in the field: if the name is taken, the user types another one.
          submitBehavior="submit"
          onSubmitEditing={onSubmit}
          rightIcon={
            !isBusy && (
              <View style={styles.count}>
                <Text style={styles.number}>{text.length}</Text>
                <Icon
                  name="cross-bold"
                  size={15}
                  color="$neutralColor"
                  accessibilityLabel={common.cancel()}
                  onPress={() => onChangeText("")}
                />
              </View>
            )
          }
        />
      ) : (
        <Input
          {...field}
          multiline
          placeholder={texts.comment()}
          inputStyle={blocks.comment}
          rightIcon={
            isBusy ? (
              // Shared files are copied first, which takes a while for large ones.
              <Loader size="small" />
            ) : (
              <Icon
                testID="send_forwarded_message_button"
                accessibilityLabel={controls.send()}
                name="send-pelno-filled"
                size={24}
                color={isReady ? "$primaryColor" : "$neutralColor"}
                disabled={!isReady}
                onPress={onSubmit}
              />
            )
          }
        />
      )}
    </View>
  )
}

type ForwardInputProps = {
  text: string
  isTopicName: boolean
  /** The user has chosen a topic and entered everything that is needed. */
  isReady: boolean
  isBusy: boolean
  onChangeText: (text: string) => void
  onSubmit: () => void
}

const LONGEST_NAME = 50

const blocks = {
  bar: {
    paddingVertical: 4,
    paddingHorizontal: 16,
    borderTopWidth: 0.5,
    borderTopColor: "$neutralLighterColor",
  },
  line: { borderBottomWidth: 0 },
  comment: { maxHeight: 125 },
  count: { flexDirection: "row", alignItems: "center", gap: 16 },
  number: { color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
