import { useEffect } from "react"
import { ScrollView, StyleSheet, View } from "react-native"
import { useIsFocused, useRouteParameters } from "@/data/hooks"
import { common, controls } from "@/foundation"
import { CameraPreview } from "@/platform/camera"
import { canOpenPicker } from "@/platform/media"
import { Navigation } from "@/platform/navigation"
import { Button, Icon, Loader, Screen, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import { AttachmentCheckbox } from "./AttachmentCheckbox"
import { AttachmentsPickHeader } from "./AttachmentsPickHeader"
import { positionOf, type Selection } from "./selection"
import { Thumbnail } from "./Thumbnail"
import { usePickedMedia } from "./usePickedMedia"

/** Chooses the photos and videos that go with a message. */
export const RoomMessageAttachmentsPickScreen = () => {
  const [styles] = useStyles([blocks])
  const { handleAddAttachments, attachments } = useRouteParameters("RoomMessageAttachmentsPick")
  const isFocused = useIsFocused()
  const media = usePickedMedia(attachments)
  const { items, selection, isCopying } = media

  const edit = (chosen: Selection) =>
    Navigation.navigate("RoomMessageAttachmentsEdit", {
      attachments: chosen,
      disableBackToRooms: true,
      handleAddAttachments: (final: Selection) => {
        media.keep(final)
        handleAddAttachments?.(final)
      },
    })
  const openLibrary = async () => {
    const chosen = await media.takeFromLibrary()
    if (chosen) edit(chosen)
  }

  // Whoever has nothing to choose from here wants to see the photos of the device.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the screen opens
  useEffect(() => {
    if (!items.length && canOpenPicker()) openLibrary()
  }, [])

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
          {isFocused && <CameraPreview style={styles.filling} />}
          <View style={styles.sign}>
            <Icon name="camera-bold" size={48} color="#fff" />
          </View>
        </TouchableOpacity>
        {items.map((item) => {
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
      <Button
        testID="next_button"
        color="primary"
        title={common.next()}
        disabled={!selection.length || isCopying}
        onPress={() => edit(selection)}
        containerStyle={blocks.next}
      />
    </Screen>
  )
}

const blocks = {
  list: { flex: 1 },
  grid: { flexDirection: "row", flexWrap: "wrap" },
  cell: { width: "33.33%", height: 120, borderWidth: 1, borderColor: "#fff" },
  camera: { backgroundColor: "$neutralColor" },
  library: {
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: "$neutralLightestColor",
  },
  filling: { width: "100%", height: "100%" },
  sign: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  picture: {
    ...StyleSheet.absoluteFill,
    overflow: "hidden",
    backgroundColor: "$neutralLightestColor",
    transitionProperty: "transform",
    transitionDuration: "150ms",
  },
  chosenPicture: { transform: [{ scale: 0.8 }] },
  position: { position: "absolute", top: 6, left: 6 },
  next: { marginVertical: 8, marginHorizontal: 16 },
} satisfies StyleBlocks
