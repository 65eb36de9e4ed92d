/*
 * Covers its parent with a panel that plays the recording at `path` and offers to delete or send
 * it. The audio container gets the path and draws itself through `CompactAudioPlayer`, inside a
 * provider of its own. The panel keeps no state: both buttons only call back, and the parent must
 * remove the panel by clearing the path.
 */
import { StyleSheet, View } from "react-native"
import { AudioPlayerContainer } from "@/chat-views"
import { AudioPlayerProvider } from "@/data/hooks"
import { controls } from "@/foundation"
import { Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { texts } from "../texts"
import { CompactAudioPlayer } from "./CompactAudioPlayer"

/** Plays a stopped recording before the user sends or deletes it. */
export const VoicePreview = ({ path, onCancel, onFinish }: VoicePreviewProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.panel}>
      <View style={styles.recording}>
        <AudioPlayerProvider>
          <AudioPlayerContainer localUrl={path} ViewComponent={CompactAudioPlayer} />
        </AudioPlayerProvider>
        <TouchableOpacity onPress={onCancel} style={styles.delete}>
          <Text style={styles.deleteText}>{texts.voiceDelete()}</Text>
        </TouchableOpacity>
      </View>
      <Icon
        testID="send_button"
        accessibilityLabel={controls.send()}
        name="send-pelno-filled"
        size={24}
        color="$primaryColor"
        onPress={onFinish}
      />
    </View>
  )
}

type VoicePreviewProps = { path: string; onCancel: () => void; onFinish: () => void }

/**
 * The panel fills its parent and has an opaque background and a `zIndex`, so that what lies below
 * is covered. `minWidth: 0` lets the player shrink instead of pushing the send button out.
 */
const blocks = {
  panel: {
    ...StyleSheet.absoluteFill,
    zIndex: 1,
    flexDirection: "row",
    alignItems: "center",
    gap: 20,
    paddingHorizontal: 16,
    borderTopWidth: 0.5,
    borderTopColor: "$neutralLighterColor",
    backgroundColor: "#fff",
  },
  recording: { flex: 1, minWidth: 0 },
  delete: { alignSelf: "flex-start", minHeight: 40, justifyContent: "center" },
  deleteText: { color: "$primaryColor", textTransform: "uppercase", fontWeight: "600" },
} satisfies StyleBlocks
