/*
 * Shows a grid of media with a cell for the camera and one for the library, and passes the
 * selection on to the editor. `usePickedMedia` holds the items, the selection and the copying
 * state; this screen only triggers changes there. Files from the library, or those that came with
 * the route, are taken first and then opened in the editor. The editor's result is stored here and
 * also handed to the callback of the route.
 */
import { useEffect, useRef, useState } from "react"
import { ScrollView, StyleSheet, View } from "react-native"
import { common, controls, sleep } from "@/foundation"
import { Navigation, useRouteParameters, useScreenFocus } from "@/platform/navigation"
import {
  Icon,
  Loader,
  Screen,
  StickedButtons,
  type StyleBlocks,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { AttachmentCheckbox } from "./AttachmentCheckbox"
import { AttachmentsPickHeader } from "./AttachmentsPickHeader"
import { positionOf, type Selection } from "./selection"
import { Thumbnail } from "./Thumbnail"
import { usePickedMedia } from "./usePickedMedia"

/** Lets the user select the photos and videos for a message. */
export const RoomMessageAttachmentsPickScreen = () => {
  const [styles] = useStyles([blocks])
  const { handleAddAttachments, attachments, files } = useRouteParameters(
    "RoomMessageAttachmentsPick",
  )
  const media = usePickedMedia(attachments)
  /** The files were chosen already, so the editor opens next, without showing the grid before. */
  const [isOpeningEditor, setIsOpeningEditor] = useState(files !== undefined)
  const { items, selection, isCopying } = media
  // A function rather than a value, so that it can be asked again after the files have been
  // copied.
  const { isFocused } = useScreenFocus()

  // Receives the selection as an argument, because after an `await` the `selection` of this render
  // may be out of date.
  const edit = (chosen: Selection) =>
    Navigation.navigate("RoomMessageAttachmentsEdit", {
      attachments: chosen,
      disableBackToRooms: true,
      // Keeps the picker's own selection equal to what the editor returned, before the caller
      // learns of it.
      handleAddAttachments: (final: Selection) => {
        media.keep(final)
        handleAddAttachments?.(final)
      },
    })
  // If taking the files yields undefined, no editor opens and the user stays on the grid.
  const editTaken = async (taking: Promise<Selection | undefined>) => {
    const chosen = await taking
    // The user may have opened another screen while the files were being copied.
    if (chosen && isFocused()) edit(chosen)
  }
  const openLibrary = () => editTaken(media.takeFromLibrary())

  // During development, React runs the effect twice.
  const isOpened = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the screen opens
  useEffect(() => {
    // The ref is set before the copying starts, not after it, so a second run of the effect finds
    // it set and doesn't take the files twice.
    if (!files || isOpened.current) return
    isOpened.current = true
    // The loader is also removed when no editor was opened; the grid then appears after the 400
    // milliseconds.
    editTaken(media.take(files))
      // Until the editor has covered this screen.
      .then(() => sleep(400))
      .then(() => setIsOpeningEditor(false))
  }, [])

  // Comes after the hooks, since the same component later draws the grid and must call the same
  // hooks then.
  if (isOpeningEditor)
    return (
      <Screen
        testID="room_message_attachments_pick_screen"
        statusBarBackgroundColor="#000"
        style={blocks.editor}
      >
        <Loader color="#fff" />
      </Screen>
    )

  // The next button has no action while the selection is empty or files are being copied, so an
  // incomplete selection can't reach the editor. With two files selected and a third still being
  // copied, the user has to wait.
  return (
    <Screen testID="room_message_attachments_pick_screen">
      <AttachmentsPickHeader
        count={selection.length}
        onOpenLibrary={openLibrary}
        onClear={media.clear}
      />
      <ScrollView style={styles.list} contentContainerStyle={styles.grid}>
        <TouchableOpacity
          accessibilityLabel={controls.camera()}
          onPress={media.takeFromCamera}
          style={[styles.cell, styles.camera]}
        >
          <Icon name="camera-bold" size={48} color="#fff" />
        </TouchableOpacity>
        {items.map((item) => {
          // Counts from 1, and 0 means not selected. The same number sets the checked state,
          // shrinks the picture and fills the mark.
          const position = positionOf(selection, item)
          return (
            <TouchableOpacity
              key={item.url}
              role="checkbox"
              aria-checked={position > 0}
              accessibilityLabel={item.name}
              onPress={() => media.toggle(item)}
              style={styles.cell}
            >
              <View style={[styles.picture, position > 0 && styles.chosenPicture]}>
                <Thumbnail item={item} signSize={position ? 28 : 32} />
              </View>
              <View style={styles.position}>
                <AttachmentCheckbox index={position} />
              </View>
            </TouchableOpacity>
          )
        })}
        <TouchableOpacity
          accessibilityLabel={common.photoOrVideo()}
          onPress={openLibrary}
          disabled={isCopying}
          style={[styles.cell, styles.library]}
        >
          {isCopying ? <Loader /> : <Icon name="plus-bold" size={32} color="$neutralColor" />}
        </TouchableOpacity>
      </ScrollView>
      <StickedButtons
        buttons={[
          {
            title: common.next(),
            action: selection.length && !isCopying ? () => edit(selection) : undefined,
            testID: "next_button",
          },
        ]}
      />
    </Screen>
  )
}

/**
 * Three cells of 33.33% fill a row without exceeding 100%, which would wrap the third one. Their
 * white borders form the gaps. The picture lies absolutely inside its cell, so scaling it to 0.8
 * moves neither the mark nor the neighbours.
 */
const blocks = {
  editor: { backgroundColor: "#000" },
  list: { flex: 1 },
  grid: { flexDirection: "row", flexWrap: "wrap" },
  cell: { width: "33.33%", height: 120, borderWidth: 1, borderColor: "#fff" },
  camera: { alignItems: "center", justifyContent: "center", backgroundColor: "$neutralColor" },
  library: {
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: "$neutralLightestColor",
  },
  picture: {
    ...StyleSheet.absoluteFill,
    overflow: "hidden",
    backgroundColor: "$neutralLightestColor",
    transitionProperty: "transform",
    transitionDuration: "150ms",
  },
  chosenPicture: { transform: [{ scale: 0.8 }] },
  position: { position: "absolute", top: 6, left: 6 },
} satisfies StyleBlocks
