import { memo, type ReactNode, useState } from "react"
import { Dimensions, type GestureResponderEvent, StyleSheet, View } from "react-native"
import {
  type AttachmentState,
  type AttachmentType,
  common,
  controls,
  convertBytes,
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

/**
 * A tile for a picture, video or file of a message. It shows the progress of uploads and downloads.
 */
export const VerticalListItemAttachment = ({
  attachment,
  ...rest
}: VerticalListItemAttachmentProps) => {
  if (!attachment?.url) return null
  // Records have no own properties to spread. Single values also let `memo` compare them.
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

/**
 * The fields that a tile needs. Records have them, and so do the attachments in a message's
 * content.
 */
export type TileAttachment = {
  url?: string | null
  path?: string | null
  type?: AttachmentType | null
  name?: string | null
  size?: number | null
  state?: AttachmentState | null
  thumbnailUrl?: string | null
  signature?: string | null
  /** The position within the message. */
  order?: number | null
}

type TileOptions = {
  /** Both ids are stored in the record of a downloaded file. */
  messageId?: string
  roomId?: string
  /** Undefined outside of a message. */
  messageState?: MessageState | null
  isFullWidth?: boolean
  /** The base for the height of the tile. By default, it depends on the width of the window. */
  heightAttachment?: number
  borderRadius?: number
  /** Disables presses. */
  disabled?: boolean
  /** A press opens the attachment without downloading it first. */
  disableDownload?: boolean
  /** The user can't cancel an upload or download. */
  disableRemove?: boolean
  /** Shows a button to download the file again. By default, the tile decides. */
  isShowReloadAttachmentButton?: boolean
  blurred?: boolean
  onPressAttachment?: () => void
  onLongPressItem?: (press: GestureResponderEvent) => void
  containerStyle?: StyleOverride
  reloadIconStyle?: StyleOverride
  /** Shown above the tile. */
  children?: ReactNode
}

export type VerticalListItemAttachmentProps = TileOptions & { attachment?: TileAttachment }

/** Limits the height in wide desktop windows. */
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
    const { isSending, isInProgress, isReady, canOpen } = tile
    const isPicture = tile.kind === "picture"
    const isShownAsFile = tile.kind === "file"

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
    const [picture, setPicture] = useState<"visible" | "unreadable">()
    const hasReloadMark =
      canOpen &&
      !isInProgress &&
      (picture || !isPicture) &&
      (isShowReloadAttachmentButton ?? isReady)
    const isHere = Boolean(attachment.path)
    const isLoadedPicture = isHere && isPicture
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
          // During a transfer, the tile isn't a button, because it contains the button to cancel.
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
            // Don't load a file for display while it is being downloaded. A video can show its
            // thumbnail.
            loading={
              tile.isToFetch ||
              (isInProgress && !isSending && !attachment.path && !attachment.thumbnailUrl)
            }
            showPlaceholder={!isInProgress}
            progressPlaceholder={isInProgress && ring}
            onLoad={() => setPicture("visible")}
            onError={() => {
              setPicture("unreadable")
              transfer.repair()
            }}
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
        {isLoadedPicture && !isInProgress && picture === "unreadable" && (
          <View pointerEvents="none" style={styles.failure}>
            <Text style={styles.failureText}>{common.errorOpenFile()}</Text>
          </View>
        )}
        {hasReloadMark && (
          <LinearGradient
            // Damaged pictures are reloaded automatically, so screen readers and keyboards can skip
            // this button.
            aria-hidden={isLoadedPicture}
            colors={isShownAsFile ? NO_BACKGROUND : DARK_CORNER}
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

/** Transparent before its end, so that the gradient has no visible edge. */
const DARK_CORNER = ["rgba(0, 0, 0, 0.3)", "transparent", "transparent"]
const NO_BACKGROUND = ["transparent", "transparent"]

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
  failure: { ...StyleSheet.absoluteFill, justifyContent: "center", paddingHorizontal: 8 },
  failureText: { color: "$darkColor", fontSize: "$smallFontSize", textAlign: "center" },
  reload: { position: "absolute", top: 0, left: 0, padding: 8 },
  // On the right, because the icon of the file is on the left.
  fileReload: { left: "auto", right: 0, height: "100%", justifyContent: "center" },
  besideReload: { paddingRight: 44 },
} satisfies StyleBlocks
