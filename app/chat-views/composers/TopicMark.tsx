import { View } from "react-native"
import { Icon, type StyleBlocks, useStyles } from "@/ui"

/** Shown on the send button while the message still needs the name of its topic. */
export const TopicMark = () => {
  const [styles] = useStyles([blocks])
  return (
    <View pointerEvents="none" style={styles.mark}>
      <Icon name="hashtag-bold" size={10} color="#fff" noScale />
    </View>
  )
}

const blocks = {
  mark: {
    position: "absolute",
    top: -6,
    right: -6,
    width: 17,
    height: 17,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1,
    borderColor: "#fff",
    borderRadius: 9,
    backgroundColor: "$darkColor",
  },
} satisfies StyleBlocks
