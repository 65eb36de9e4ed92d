/*
 * Draws a bar with a preview, a title and a count for the chosen attachments, or nothing when
 * there is nothing to announce. While files are being copied, a loader takes the place of the
 * preview, the count is left out and the bar can't be pressed. The component keeps no state: the
 * caller decides through the props what is shown, and hears of presses through `onPress` and
 * `onClose`.
 */
import { View } from "react-native"
import { AttachmentPreview, type PreviewedAttachment } from "@/chat-views"
import { AttachmentType, common, SCALE } from "@/foundation"
import { keepingFocus } from "@/platform/inputs"
import { Icon, Loader, type StyleBlocks, Text, TouchableHighlight, useStyles } from "@/ui"

/** Shows the attachments of the message that is being written. */
export const AttachedMediaDropdown = ({
  isVisible = false,
  isCopying = false,
  attachments = NONE,
  onPress,
  onClose,
}: AttachedMediaDropdownProps) => {
  const [styles] = useStyles([blocks])
  const first = attachments[0]
  // This return must stay below the hook, because React needs the same hooks in each render.
  // Copying alone is enough to show the bar, as `attachments` may still be empty then.
  if (!isVisible || !(first || isCopying)) return null
  // Counts attachments of both types together, while the first one alone chooses the wording: a
  // file followed by a picture gives "2 files".
  const count = attachments.length
  return (
    <View {...keepingFocus} style={styles.bar}>
      <TouchableHighlight
        testID="dropdown_media_attachments"
        disabled={isCopying}
        onPress={onPress}
        style={styles.content}
      >
        {isCopying ? (
          <Loader size="small" containerStyles={blocks.loader} />
        ) : (
          <AttachmentPreview attachments={attachments} />
        )}
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.title}>
            {common.attachment()}
          </Text>
          {!isCopying && (
            <Text numberOfLines={1} style={styles.count}>
              {first?.type === AttachmentType.FILES
                ? common.attachmentFiles({ count })
                : common.mediaFiles({ count })}
            </Text>
          )}
        </View>
      </TouchableHighlight>
      {onClose && (
        <Icon
          testID="close_button"
          accessibilityLabel={common.delete()}
          name="cross-bold"
          color="$neutralColor"
          onPress={onClose}
        />
      )}
    </View>
  )
}

type AttachedMediaDropdownProps = {
  isVisible?: boolean
  /** The chosen files are still being copied, which takes a while for large ones. */
  isCopying?: boolean
  attachments?: readonly PreviewedAttachment[]
  onPress?: () => void
  /**
   * Without this callback, the bar has no close button. With it, the button also works during
   * copying, when the rest of the bar is disabled.
   */
  onClose?: () => void
}

/**
 * One shared array, so that an omitted `attachments` is the same object in each render.
 */
const NONE: readonly PreviewedAttachment[] = []

const blocks = {
  bar: {
    flexDirection: "row",
    alignItems: "center",
    paddingRight: 12,
    backgroundColor: "$neutralLightestColor",
  },
  content: {
    flex: 1,
    minWidth: 0,
    flexDirection: "row",
    alignItems: "center",
    gap: 10,
    minHeight: 50 * SCALE,
    paddingVertical: 6,
    paddingHorizontal: 12,
  },
  // As large as the preview.
  loader: { width: 38 * SCALE, height: 38 * SCALE },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  title: { color: "$primaryColor", fontWeight: "800" },
  count: { color: "$darkColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
