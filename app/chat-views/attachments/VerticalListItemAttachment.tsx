import { memo, type ReactNode } from "react"
import { Dimensions, type GestureResponderEvent, View } from "react-native"
import {
  type AttachmentState,
  type AttachmentType,
  common,
  controls,
  convertBytes,
  isVideo,
  type MessageState,
} from "@/foundation"
import {
  Icon,
  LinearGradient,
  type StyleBlocks,
  type StyleOverride,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { Attachment } from "./Attachment"
import { TransferRing } from "./TransferRing"
import { tileState } from "./tileState"
import { useTransfer } from "./useTransfer"

/** A picture, video or file of a message as a tile, with its way from and to the service. */
export const VerticalListItemAttachment = ({
  attachment,
  ...rest
}: VerticalListItemAttachmentProps) => {
  if (!attachment?.url) return null
  // A record changes in place: what it says now decides whether the tile is drawn again.
  const { url, path, type, name, size, state, thumbnailUrl, signature } = attachment
  return (
    <Tile
      url={url}
      path={path}
      type={type}
      name={name}
      size={size}
      state={state}
      thumbnailUrl={thumbnailUrl}
      signature={signature}
      {...rest}
    />
  )
}

/** What a tile reads of an attachment. Records and the attachments in a message's content fit. */
export type TileAttachment = {
  url?: string | null
  path?: string | null
  type?: AttachmentType | null
  name?: string | null
  size?: number | null
  state?: AttachmentState | null
  thumbnailUrl?: string | null
  signature?: string | null
  /** Its place within the message. */
  order?: number | null
}

type TileOptions = {
  /** Both are noted in the record of a file that is fetched. */
  messageId?: string
  roomId?: string
  /** Absent outside a message. */
  messageState?: MessageState | null
  isFullWidth?: boolean
  /** The height follows from it. Without it, from the width of the window. */
  heightAttachment?: number
  borderRadius?: number
  /** It can't be pressed. */
  disabled?: boolean
  /** A press opens it as it is, without fetching the file first. */
  disableDownload?: boolean
  /** What goes up or comes down can't be stopped. */
  disableRemove?: boolean
  /** Whether a mark offers to fetch the file anew; without it the tile decides. */
  isShowReloadAttachmentButton?: boolean
  blurred?: boolean
  onPressAttachment?: () => void
  onLongPressItem?: (press: GestureResponderEvent) => void
  containerStyle?: StyleOverride
  reloadIconStyle?: StyleOverride
  /** Drawn over the tile. */
  children?: ReactNode
}

export type VerticalListItemAttachmentProps = TileOptions & { attachment?: TileAttachment }

/** Windows of a computer are wider than a picture should be high. */
const HEIGHT = Math.min(Math.round(Dimensions.get("window").width), 480)

const Tile = memo(
  ({
    messageId,
    roomId,
    messageState,
    isFullWidth = false,
    heightAttachment = HEIGHT,
    borderRadius = 6,
    disabled = false,
    disableDownload,
    disableRemove = false,
    isShowReloadAttachmentButton,
    blurred,
    onPressAttachment,
    onLongPressItem,
    containerStyle,
    reloadIconStyle,
    children,
    ...attachment
  }: TileAttachment & TileOptions) => {
    const [styles] = useStyles([blocks, { containerStyle, reloadIconStyle }])
    const transfer = useTransfer(attachment, { messageId, roomId, messageState })
    const { progress } = transfer
    const tile = tileState(attachment, { messageState, progress, disableDownload })
    const { isSending, isShownAsFile, isInProgress, isReady, canOpen } = tile

    const size = convertBytes(attachment.size, 1) ?? ""
    const progressText = isSending ? common.uploading({ size }) : common.downloading({ size })
    const ring = (
      <TransferRing
        progress={progress}
        size={isShownAsFile ? "file" : isFullWidth ? "large" : "small"}
        onCancel={disableRemove || transfer.isCancelRefused ? undefined : transfer.cancel}
      />
    )
    const open = () => {
      if (isReady) onPressAttachment?.()
      else transfer.download(onPressAttachment)
    }
    const hasReloadMark = canOpen && !isInProgress && (isShowReloadAttachmentButton ?? isReady)
    const isHere = Boolean(attachment.path)
    const isLoadedPicture = isHere && !isShownAsFile && !isVideo(attachment.url)
    const height = heightAttachment / (isFullWidth ? 1.5 : 3)
    return (
      <View
        style={[
          isShownAsFile ? styles.file : [styles.media, { height, borderRadius }],
          !isShownAsFile && isFullWidth && styles.fullWidth,
          styles.containerStyle,
        ]}
      >
        <TouchableOpacity
          // What goes up or comes down is no button itself, but has one.
          role={isInProgress ? "none" : "button"}
          activeOpacity={isInProgress ? 1 : 0.8}
          delayLongPress={300}
          disabled={disabled}
          onPress={() => canOpen && !isInProgress && open()}
          onLongPress={onLongPressItem}
          accessibilityLabel={attachment.name ?? common.file()}
          style={styles.filling}
        >
          <Attachment
            {...attachment}
            uri={attachment.url}
            blurred={blurred}
            size={isInProgress ? progressText : size}
            // What is being fetched isn't fetched a second time to be drawn. A video may have a still.
            loading={
              tile.isToFetch ||
              (isInProgress && !isSending && !attachment.path && !attachment.thumbnailUrl)
            }
            showPlaceholder={!isInProgress}
            progressPlaceholder={isInProgress && ring}
            onError={transfer.repair}
            style={isInProgress && blocks.faded}
            containerStyle={isShownAsFile && hasReloadMark && blocks.besideReload}
          />
          {children}
        </TouchableOpacity>
        {isInProgress && !isShownAsFile && (
          <>
            <Icon
              name="picture-filled"
              color="#fff"
              size={isFullWidth ? 40 : 24}
              containerStyle={blocks.pictureSign}
            />
            <Text
              numberOfLines={1}
              style={[styles.progressText, !isFullWidth && styles.smallProgressText]}
            >
              {progressText}
            </Text>
          </>
        )}
        {hasReloadMark && (
          <LinearGradient
            // A damaged picture comes anew by itself: to screen readers and keyboards, one more
            // button after each picture would only be in the way.
            aria-hidden={isLoadedPicture}
            colors={isShownAsFile ? NO_GROUND : DARK_CORNER}
            end={{ x: 1, y: 1 }}
            style={[styles.reload, isShownAsFile && styles.fileReload, styles.reloadIconStyle]}
          >
            <Icon
              name="reload"
              size={22}
              color={isShownAsFile ? "$neutralColor" : "#fff"}
              accessibilityLabel={isHere ? controls.reload() : common.resend()}
              tabIndex={isLoadedPicture ? -1 : 0}
              onPress={transfer.reload}
            />
          </LinearGradient>
        )}
      </View>
    )
  },
)

/** Clear before it ends, so that it has no edge. */
const DARK_CORNER = ["rgba(0, 0, 0, 0.3)", "transparent", "transparent"]
const NO_GROUND = ["transparent", "transparent"]

const blocks = {
  file: { width: "100%" },
  media: {
    width: "48%",
    overflow: "hidden",
    backgroundColor: "$neutralLighterColor",
  },
  fullWidth: { width: "100%" },
  filling: { width: "100%", height: "100%" },
  faded: { opacity: 0.3 },
  pictureSign: { position: "absolute", top: 6, left: 8 },
  progressText: {
    position: "absolute",
    bottom: 10,
    left: 8,
    maxWidth: "94%",
    paddingHorizontal: 6,
    borderRadius: 4,
    color: "#fff",
    backgroundColor: "rgba(0, 0, 0, 0.4)",
    fontSize: "$tinyFontSize",
  },
  smallProgressText: { bottom: 6, left: 4, paddingHorizontal: 4, fontSize: "$epicTinyFontSize" },
  reload: { position: "absolute", top: 0, left: 0, padding: 8 },
  // There the kind of the file stands in the corner.
  fileReload: { left: "auto", right: 0, height: "100%", justifyContent: "center" },
  besideReload: { paddingRight: 44 },
} satisfies StyleBlocks
