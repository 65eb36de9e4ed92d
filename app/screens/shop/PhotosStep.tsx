/*
 * Draws a grid of the uploaded photos, then the files that still wait, then a tile for adding
 * more. The photos come from the values of the wizard, the waiting files and the actions from
 * usePhotoUploads. While an upload runs, the waiting files show a loader, and neither the next
 * step nor the tile for adding is available.
 */
import { View } from "react-native"
import { Attachment } from "@/chat-views"
import { common, SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Icon, Loader, type StyleBlocks, Text, TouchableOpacity, useStyles, WizardStep } from "@/ui"
import type { StepProps } from "./StepProps"
import { texts } from "./texts"
import { MAX_PHOTOS, type usePhotoUploads } from "./usePhotoUploads"

/** Asks for the photos of the product. */
export const PhotosStep = (props: PhotosStepProps) => {
  const { frame, values, toNextStep, waiting, isUploading } = props
  const [styles] = useStyles([blocks])
  const photos = values.attachments
  // The index counts uploaded photos only. Waiting files aren't in the list that the viewer gets,
  // so they can't shift it.
  const open = (pressedIndex: number) =>
    Navigation.navigate("MediaViewer", {
      props: { attachments: photos, pressedIndex, hasSaveButton: false },
    })
  // Files that failed don't block the next step; only a running upload does. They do take up
  // places, though: three photos and two failed files count as five towards MAX_PHOTOS. Each
  // failed tile offers the same retry, while its delete button discards that one file.
  return (
    <WizardStep
      {...frame}
      buttons={[
        {
          title: texts.cancel(),
          style: "cancel",
          action: Navigation.back,
        },
        { title: texts.next(), action: isUploading ? undefined : toNextStep },
      ]}
    >
      <Text style={styles.title}>{texts.gallery({ count: MAX_PHOTOS })}</Text>
      <View style={styles.grid}>
        {photos.map((photo, at) => (
          <View key={photo.url} style={styles.tile}>
            <TouchableOpacity
              accessibilityLabel={`${at + 1} / ${photos.length}`}
              onPress={() => open(at)}
              style={styles.picture}
            >
              <Attachment uri={photo.url} />
            </TouchableOpacity>
            <RemoveButton onPress={() => props.remove(photo)} />
          </View>
        ))}
        {waiting.map((file) => (
          <View key={file.url} style={[styles.tile, styles.frame]}>
            {isUploading ? (
              <Loader size="small" />
            ) : (
              <>
                <Icon
                  name="reload"
                  size={32}
                  color="$errorColor"
                  accessibilityLabel={common.resend()}
                  onPress={props.retry}
                />
                <RemoveButton onPress={() => props.discard(file)} />
              </>
            )}
          </View>
        ))}
        {!isUploading && photos.length + waiting.length < MAX_PHOTOS && (
          <TouchableOpacity
            testID="add_photos_button"
            accessibilityLabel={common.choosePicture()}
            onPress={props.pick}
            style={[styles.tile, styles.frame]}
          >
            <Icon name="camera-bold" size={48} color="$primaryColor" />
          </TouchableOpacity>
        )}
      </View>
    </WizardStep>
  )
}

/**
 * Taken from the result of the hook, so a member that changes there changes here too.
 */
type PhotosStepProps = StepProps & ReturnType<typeof usePhotoUploads>

/**
 * Lies beside the touchable picture and not inside it, so that pressing it doesn't open the viewer
 * as well.
 */
const RemoveButton = ({ onPress }: { onPress: () => void }) => (
  <Icon
    name="trash-bold"
    size={20}
    color="#fff"
    accessibilityLabel={common.delete()}
    onPress={onPress}
    containerStyle={blocks.remove}
  />
)

/**
 * From a SCALE of 1.2 the tiles ask for 45% of the width instead of 30%, which makes room for two
 * in a row instead of three. The maximum width keeps a lone tile in the last row from filling it.
 * The height is 128 at a SCALE of 1 and 126 at 0.9.
 */
const blocks = {
  title: { paddingVertical: 8, paddingHorizontal: 16, color: "$darkColor" },
  grid: { flexDirection: "row", flexWrap: "wrap", gap: 8, paddingHorizontal: 16 },
  tile: {
    flexBasis: SCALE < 1.2 ? "30%" : "45%",
    flexGrow: 1,
    maxWidth: SCALE < 1.2 ? "32%" : "49%",
    height: (SCALE < 1 ? 140 : 128) * SCALE,
    borderRadius: 6,
    overflow: "hidden",
  },
  // The colour is visible if the photo can't be opened.
  picture: { width: "100%", height: "100%", backgroundColor: "$neutralLightestColor" },
  frame: {
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1,
    borderColor: "$neutralLighterColor",
  },
  remove: {
    position: "absolute",
    top: 4,
    right: 4,
    margin: 0,
    padding: 6,
    borderRadius: 40,
    backgroundColor: "$primaryColor",
  },
} satisfies StyleBlocks
