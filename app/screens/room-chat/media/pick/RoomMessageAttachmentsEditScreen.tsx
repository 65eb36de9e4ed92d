/*
 * Lets the user look through the chosen files, remove some and confirm the rest. The screen works
 * on its own copy of the selection, which the route supplies. The pager, the strip of thumbnails
 * and the trash icon share one `index`, so they always refer to the same file. Only the add button
 * hands the result to the callback of the route; going back hands over nothing.
 */
import { useState } from "react"
import { ScrollView, View } from "react-native"
import { MediaPage } from "@/chat-views"
import { common, isVideo } from "@/foundation"
import { ZoomPager } from "@/platform/gestures"
import { Navigation, useEscape, useRouteParameters } from "@/platform/navigation"
import { Icon, Screen, StickedButtons, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import { useDarkStatusBar } from "../useDarkStatusBar"
import type { Selection } from "./selection"
import { Thumbnail } from "./Thumbnail"

/** Shows the selected photos and videos in full size before they are attached to the message. */
export const RoomMessageAttachmentsEditScreen = () => {
  const [styles] = useStyles([blocks])
  const { handleAddAttachments, attachments } = useRouteParameters("RoomMessageAttachmentsEdit")
  // The route only provides the first value. Later changes stay in this state until `add` runs.
  const [items, setItems] = useState<Selection>(attachments ?? NONE)
  const [index, setIndex] = useState(0)
  useDarkStatusBar()
  useEscape(goBack)

  const remove = () => {
    // The last file isn't taken out, because the pager would have no page left to show. The screen
    // closes instead.
    if (items.length < 2) return goBack()
    setItems(items.toSpliced(index, 1))
    // `items` is still the old list here, so `length - 2` is the last index of the new one.
    // Removing the last of three files moves from index 2 to 1; removing the first keeps 0, where
    // the second file now is.
    setIndex(Math.min(index, items.length - 2))
  }
  const add = () => {
    // Numbers the files again by their current place, starting with 0, so that a removed file
    // leaves no gap.
    handleAddAttachments?.(items.map((item, order) => ({ ...item, order })))
    // Closes the editor and the picker below it, which leads back to where the picking began.
    Navigation.pop({ n: 2 })
  }
  // Pages are built from an index below `count`, so `items[at]` exists. Zooming is off while a
  // video is shown.
  return (
    <Screen
      testID="room_message_attachments_edit_screen"
      statusBarBackgroundColor="#000"
      style={blocks.screen}
    >
      <ZoomPager
        count={items.length}
        index={index}
        canZoom={!isVideo(items[index]?.url)}
        onChange={setIndex}
        renderPage={(at) => <MediaPage file={items[at]!} isShown={at === index} />}
      />
      <View style={styles.header}>
        <Icon
          name="arrow-back-bold"
          size={20}
          color="#fff"
          accessibilityLabel={common.goBack()}
          onPress={goBack}
        />
        <Icon
          name="trash-bold"
          size={20}
          color="#fff"
          accessibilityLabel={common.delete()}
          onPress={remove}
        />
      </View>
      <View>
        <ScrollView horizontal testID="attachments_list" contentContainerStyle={styles.strip}>
          {items.map((item, at) => (
            <TouchableOpacity
              key={item.url}
              accessibilityLabel={item.name}
              aria-current={at === index}
              onPress={() => setIndex(at)}
              style={[styles.thumbnail, at === index && styles.shownThumbnail]}
            >
              <Thumbnail item={item} signSize={20} />
            </TouchableOpacity>
          ))}
        </ScrollView>
        <StickedButtons buttons={[{ testID: "add_button", title: common.add(), action: add }]} />
      </View>
    </Screen>
  )
}

/**
 * Stands in when the route has no attachments.
 */
const NONE: Selection = []

/**
 * Needs nothing from the component, so it lives outside and stays the same function for
 * `useEscape`.
 */
const goBack = () => {
  Navigation.back()
}

const blocks = {
  screen: { backgroundColor: "#000" },
  header: {
    position: "absolute",
    top: 0,
    right: 0,
    left: 0,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    paddingVertical: 16,
    paddingHorizontal: 20,
    backgroundColor: "rgba(0, 0, 0, 0.5)",
  },
  // Below the page, because it would cover the slider of a video.
  strip: { gap: 6, paddingVertical: 12, paddingHorizontal: 16 },
  thumbnail: {
    width: 60,
    height: 60,
    borderRadius: 4,
    overflow: "hidden",
    // For files that have no picture or can't be opened.
    backgroundColor: "rgba(255, 255, 255, 0.2)",
  },
  shownThumbnail: { borderWidth: 2, borderColor: "$primaryColor" },
} satisfies StyleBlocks
