/*
 * Lists stored searches and hands a pressed one to the parent, which decides what to do with it.
 * Removing goes through a confirmation, for a single entry after a long press as well as for the
 * whole history. The list is read through a data hook, and when it has no entries, a hint takes
 * its place and the button for clearing is gone too.
 */
import { ScrollView, View } from "react-native"
import { useApi, useGetSearchHistory } from "@/data/hooks"
import type { SearchHistory } from "@/data/protocol"
import { SCALE } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { dismissKeyboard } from "@/platform/keyboard"
import {
  EmptyData,
  Icon,
  type StyleBlocks,
  Text,
  TouchableHighlight,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { texts } from "./texts"

/** The latest searches, or what can be searched. A long press on one removes it. */
export const History = ({ onPress }: { onPress: (entry: SearchHistory) => void }) => {
  const [styles] = useStyles([blocks])
  const { data: entries = [] } = useGetSearchHistory()
  const deleteAll = useApi("deleteAllSearchHistory")
  // Takes the text of an entry, which also serves as the React key. Both rely on a text occurring
  // once in the history.
  const deleteEntry = useApi("deleteSearchHistoryByKey")
  if (!entries.length) return <EmptyData iconName="loupe" description={texts.hint()} />
  const clear = () => {
    // Taps on the button leave the keyboard open because of keyboardShouldPersistTaps, so it has
    // to be closed here before the dialog opens.
    dismissKeyboard()
    confirm(texts.removeAll(), deleteAll)
  }
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      testID="search_history_list"
      style={styles.list}
    >
      <View style={styles.header}>
        <Text role="heading" style={styles.title}>
          {texts.recent()}
        </Text>
        <TouchableOpacity onPress={clear} style={styles.clear}>
          <Text style={styles.clearText}>{texts.clearAll()}</Text>
        </TouchableOpacity>
      </View>
      {entries.slice(0, SHOWN).map((entry) => (
        <TouchableHighlight
          key={entry.content}
          onPress={() => onPress(entry)}
          onLongPress={() =>
            confirm(texts.removeText({ name: entry.content }), () => deleteEntry(entry.content))
          }
          style={styles.row}
        >
          <Icon name="loupe-bold" size={15} color="$neutralColor" />
          <Text numberOfLines={2} style={styles.text}>
            {entry.content}
          </Text>
        </TouchableHighlight>
      ))}
    </ScrollView>
  )
}

/**
 * Limits the rows, not what is stored. With 11 entries the last is hidden, and it moves up when
 * another is removed.
 */
const SHOWN = 10

/**
 * Nothing is deleted here: remove runs from the second button's press, while cancelling has no
 * handler.
 */
const confirm = (message: string, remove: () => void) =>
  showAlert({
    title: texts.historyTitle(),
    message,
    buttons: [
      { label: texts.cancel(), role: "cancel" },
      { label: texts.remove(), role: "destructive", onPress: remove },
    ],
  })

const blocks = {
  list: { flex: 1 },
  header: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    columnGap: 12,
    paddingHorizontal: 16,
  },
  title: {
    color: "$neutralColor",
    fontSize: 12,
    fontWeight: "600",
    textTransform: "uppercase",
  },
  clear: { justifyContent: "center", minHeight: 44, marginLeft: "auto" },
  clearText: { color: "$primaryColor", fontSize: "$smallUpFontSize" },
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 44 * SCALE,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  text: { flexShrink: 1, color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
