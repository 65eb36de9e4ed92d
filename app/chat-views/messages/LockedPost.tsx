/*
 * Makes one large button of a locked message and shows inside it a text preview, a blurred picture
 * or both. The wording of the lock depends on whether the post is an attachment, and so does its
 * place: under the preview of a text, but over the picture of an attachment. `BlurredPicture`
 * wraps the ordinary attachment view and lays the lock on top of it. The caller decides what a
 * press does.
 */
import type { ReactNode } from "react"
import { type GestureResponderEvent, StyleSheet, View } from "react-native"
import type { Message, MessageContent } from "@/data/protocol"
import { isFile, type MessageState, SCALE } from "@/foundation"
import { isIOS } from "@/platform/device"
import {
  LinearGradient,
  ParsedText,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { VerticalListItemAttachment } from "../attachments"
import { describeLock, describeTextLock } from "./paidPosts"

/** The preview of a post that the viewer hasn't paid for. Pressing it offers the payment. */
export const LockedPost = ({
  message,
  content = {},
  state,
  isAttachment,
  isDisabled,
  isMultiSelectEnabled,
  isNamed,
  backgroundColor,
  onPress,
  onLongPress,
}: LockedPostProps) => {
  const [styles] = useStyles([blocks])
  // Either can be missing, as `content` defaults to an empty object. The part that needs it is
  // then left out, while the button keeps its label.
  const { preview, blurUrl } = content
  const lock = isAttachment ? describeLock(message) : describeTextLock(message)
  // For a text post and for a blurred file. Any other picture carries the lock on a dark, rounded
  // label instead.
  const lockStyle = [styles.lock, isDisabled && styles.disabledLock]
  // The label stands for everything inside the button, so it repeats the preview unless the row's
  // name already holds it. Selecting several messages turns off presses just as `isDisabled` does,
  // but only `isDisabled` changes the colours.
  return (
    <TouchableOpacity
      activeOpacity={0.8}
      delayLongPress={300}
      disabled={isMultiSelectEnabled || isDisabled}
      onLongPress={onLongPress}
      onPress={onPress}
      accessibilityLabel={isNamed || !preview ? lock : `${preview}, ${lock}`}
      style={styles.post}
      testID="message_lock"
    >
      {preview ? (
        <View testID="message_content">
          <View>
            <ParsedText
              disableCallback
              ellipsizeMode="tail"
              numberOfLines={3}
              style={blocks.preview}
            >
              {preview}
            </ParsedText>
            {isIOS && (
              <LinearGradient
                colors={["transparent", backgroundColor]}
                pointerEvents="none"
                style={styles.fade}
              />
            )}
          </View>
          {!isAttachment && <Text style={lockStyle}>{lock}</Text>}
        </View>
      ) : null}
      {isAttachment && blurUrl ? (
        // The whole post is one button.
        <View inert>
          <BlurredPicture blurUrl={blurUrl} state={state} isDisabled={isDisabled}>
            <Text
              style={
                isFile(blurUrl) ? lockStyle : [styles.label, isDisabled && styles.disabledLabel]
              }
            >
              {lock}
            </Text>
          </BlurredPicture>
        </View>
      ) : null}
    </TouchableOpacity>
  )
}

type LockedPostProps = {
  message: Message
  content?: MessageContent
  state?: MessageState | null
  isAttachment: boolean
  /** Whether the room doesn't sell such posts. */
  isDisabled: boolean
  isMultiSelectEnabled: boolean
  /** Screen readers read the preview as part of the row's name. */
  isNamed: boolean
  /** The background of the row. */
  backgroundColor: string
  onPress: () => void
  onLongPress?: (press: GestureResponderEvent) => void
}

type BlurredPictureProps = Pick<LockedPostProps, "state" | "isDisabled"> & {
  blurUrl: string
  children: ReactNode
}

/**
 * Turns off the download and the reload button, since the picture serves only as a background
 * here. The cover ignores the pointer and centres its child over the picture.
 */
const BlurredPicture = ({ blurUrl, state, isDisabled, children }: BlurredPictureProps) => {
  const [styles] = useStyles([blocks])
  return (
    <VerticalListItemAttachment
      attachment={{ url: blurUrl }}
      blurred
      disableDownload
      disabled={isDisabled}
      isFullWidth
      isShowReloadAttachmentButton={false}
      messageState={state}
    >
      <View pointerEvents="none" style={styles.cover}>
        {children}
      </View>
    </VerticalListItemAttachment>
  )
}

/**
 * The fade is as high as one line of the preview, 22 at a scale of 1 and 33 at 1.5, and sits at
 * the bottom, so on iOS it covers only the last line.
 */
const blocks = {
  post: { gap: 6 },
  preview: { color: "$darkColor", fontSize: "$bigFontSize", lineHeight: 22 },
  fade: { position: "absolute", right: 0, bottom: 0, left: 0, height: 22 * SCALE },
  lock: { color: "$primaryColor", fontSize: "$smallUpFontSize" },
  disabledLock: { color: "$neutralLighterColor" },
  cover: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  label: {
    maxWidth: "92%",
    paddingVertical: 12,
    paddingHorizontal: 28,
    borderRadius: 25 * SCALE,
    backgroundColor: "rgba(0, 0, 0, .4)",
    color: "#fff",
    fontSize: "$middleFontSize",
    textAlign: "center",
  },
  disabledLabel: { backgroundColor: "rgba(0, 0, 0, .25)", color: "$neutralLighterColor" },
} satisfies StyleBlocks
