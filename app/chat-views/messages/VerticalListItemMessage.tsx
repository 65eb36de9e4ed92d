/*
 * Renders what a message shows under its header: a note or a quote, a link preview, the main
 * content, and then either reactions or an error with a resend button. The outer component hands
 * its whole props to `Offer` for the type SHOP_PRODUCT and to `Post` for the others, and both take
 * their text from `textOf`. `Post` puts a locked preview in place of text and attachments where
 * payment is due, while `Offer` chooses between an envelope, a loader and a product card. None of
 * these components keeps state of its own, so what they show follows from the props.
 */
import { memo } from "react"
import { type GestureResponderEvent, View } from "react-native"
import {
  isPayPost,
  MAX_SHOW_MESSAGE_LENGTH,
  MessageState,
  MessageType,
  SCALE,
  SHOP_TOPIC_ID,
} from "@/foundation"
import { isLocalFile } from "@/platform/files"
import { Loader, ShowMore, type StyleBlocks, Text, useStyles } from "@/ui"
import { VerticalListItemAttachments } from "../attachments"
import { AudioPlayerContainer } from "../audio"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { isOf } from "./isOf"
import { LockedPost } from "./LockedPost"
import { isReadByName } from "./nameMessage"
import { ProductCard } from "./ProductCard"
import { describePaidPost, isLockDisabled, isLocked, paymentTypeOf } from "./paidPosts"
import { RedEnvelopeCard } from "./RedEnvelopeCard"
import { textOf } from "./textOf"
import { VerticalListItemError } from "./VerticalListItemError"
import { VerticalListItemForward } from "./VerticalListItemForward"
import { TextPreview } from "./VerticalListItemPreview"
import { VerticalListItemProductMessage } from "./VerticalListItemProductMessage"
import { VerticalListItemQuote } from "./VerticalListItemQuote"
import { VerticalListItemReactions } from "./VerticalListItemReactions"
import { CAROUSEL_HEIGHT } from "./VerticalListItemSlideAttachments"

/** The content of a message, below its header. */
export const VerticalListItemMessage = memo((props: MessageBodyProps) => {
  const { message, content, type, state, product, redEnvelope } = props
  // A forwarded message gets the note and no quote, even if the content of an original message is
  // present.
  const { isForward, originalMessage, originalMessageContent, activeTopicId } = props
  const [styles] = useStyles([blocks])

  // A failed message trades its reactions for the error, whose button passes the product along
  // with the message. In states other than NEW and EDITED, the reactions stay visible but
  // disabled.
  const isFailed = state === MessageState.FAILED
  const isProduct = type === MessageType.SHOP_PRODUCT
  const isAuthor = isSelf(props, message.creatorId)
  // Authorship and ownership are tested apart, because a product only counts as the viewer's own
  // if both hold. Until a product or an envelope is present, the owner is undefined and `isSelf`
  // gives false.
  const isSeller = isSelf(props, (product ?? redEnvelope)?.ownerId)
  // Someone who has donated sees the row of reactions even without the permission to add them.
  const canReact = props.allowedToAddReactions || props.isDonated
  return (
    <View style={styles.body}>
      {isForward && <VerticalListItemForward type={type} />}
      {originalMessageContent && !isForward && (
        <VerticalListItemQuote
          product={product}
          redEnvelope={redEnvelope}
          content={originalMessageContent}
          creatorName={props.originalMessageCreatorName ?? ""}
          isMultiSelectEnabled={props.isMultiSelectEnabled}
          onPressItem={props.onPressItem}
          onLongPress={props.onLongPressItem}
          original={content?.original}
          originalTopicId={originalMessage?.topicId}
          state={originalMessage?.state}
          type={originalMessage?.type}
        />
      )}
      <TextPreview text={textOf(props)} />
      {isProduct ? <Offer {...props} /> : <Post {...props} />}
      {!isFailed && canReact && activeTopicId !== SHOP_TOPIC_ID && (
        <VerticalListItemReactions
          {...props}
          disabled={
            props.isMultiSelectEnabled ||
            (state !== MessageState.NEW && state !== MessageState.EDITED)
          }
          isCreator={isAuthor && (!isProduct || isSeller)}
          isPaidLike={props.isPaidLike && !isProduct}
          isRedEnvelope={isProduct && Boolean(redEnvelope)}
          redEnvelopeId={redEnvelope?.id}
        />
      )}
      {isFailed && (
        <VerticalListItemError
          failure={message.failure}
          onPressResend={() => props.onPressResend?.(message, product)}
        />
      )}
    </View>
  )
})

export type MessageBodyProps = Omit<VerticalListItemProps, "onLongPressItem"> & {
  /** The background of the row. */
  backgroundColor: string
  /**
   * Takes just the press, unlike the handler that `Omit` removes above, so the components below
   * can pass it on without knowing the message.
   */
  onLongPressItem?: (press: GestureResponderEvent) => void
}

/** Whether the user is the viewer, or the creator whom the viewer assists. */
const isSelf = (
  { viewerId, assistantFor }: Pick<MessageBodyProps, "viewerId" | "assistantFor">,
  userId?: string,
): boolean => userId !== undefined && (userId === viewerId || userId === assistantFor)

/** A text, attachments or a voice message. Locked content is shown as a preview. */
const Post = (props: MessageBodyProps) => {
  const { message, content, state, isMultiSelectEnabled, onLongPressItem } = props
  const isAttachment = isOf(MessageType.ATTACHMENT, props)
  // An empty text is falsy, so a message that consists of attachments alone gets no blank text
  // block above them.
  const text = textOf(props)
  // Computed once, because two places below must agree on it: if locked, `LockedPost` replaces the
  // text, and the attachments are left out as well. Testing it in only one of them would show the
  // content next to its own lock.
  const locked = isLocked(message, text, content, isAttachment)
  return (
    <>
      <PaidPostNote {...props} />
      {locked ? (
        <LockedPost
          message={message}
          content={content}
          state={state}
          isAttachment={isAttachment}
          isMultiSelectEnabled={isMultiSelectEnabled}
          isNamed={isReadByName(props)}
          backgroundColor={props.backgroundColor}
          isDisabled={isLockDisabled(message, props.roomPaymentRule)}
          onLongPress={onLongPressItem}
          onPress={() => props.onPressPayment?.({ message, type: paymentTypeOf(message) })}
        />
      ) : text ? (
        <View testID="message_content">
          <ShowMore
            testID={text}
            isNamed={isReadByName(props)}
            // In the view of a whole room, a press on the text also opens the message.
            isMultiSelectEnabled={isMultiSelectEnabled || props.isServiceTopic}
            onLongPressItem={onLongPressItem}
            maxLength={MAX_SHOW_MESSAGE_LENGTH}
            onPressWord={props.onPressWord}
            searchValue={props.searchValue}
            value={text}
          />
        </View>
      ) : null}
      {isAttachment && !locked && (
        <VerticalListItemAttachments
          content={content}
          onLongPressItem={onLongPressItem}
          disableRemove={props.paymentCount !== 0 && props.paymentAmount !== 0}
          messageId={message.id}
          messageState={state}
        />
      )}
      {isOf(MessageType.VOICE, props) && content?.url && (
        <AudioPlayerContainer
          containerStyle={blocks.voice}
          messageId={message.id}
          onFinish={props.onFinishAudio}
          playerRef={props.playerRef}
          {...(isLocalFile(content.url) ? { localUrl: content.url } : { url: content.url })}
        />
      )}
    </>
  )
}

/**
 * Used for ordinary posts and, inside the product card, for paid products. It renders nothing if
 * `describePaidPost` has no note to give. With an intro, only the part after it gets the primary
 * colour; without one, the whole note stays neutral.
 */
const PaidPostNote = (props: MessageBodyProps) => {
  const [styles] = useStyles([blocks])
  const note = describePaidPost(props.message, props)
  if (!note) return null
  return (
    <Text style={styles.note} testID="paid_post_note">
      {note.intro && `${note.intro} `}
      <Text style={note.intro ? styles.noteText : undefined}>{note.text}</Text>
    </Text>
  )
}

/** A product or a red envelope. */
const Offer = (props: MessageBodyProps) => {
  const { message, product, redEnvelope, viewerId, assistantFor } = props
  const { isMultiSelectEnabled, onLongPressItem, onPressRedEnvelope } = props
  const [styles] = useStyles([blocks])
  // Must come before the test for a product: an envelope has the same message type and usually no
  // product, so it would otherwise end at the loader.
  if (redEnvelope) {
    return (
      <View style={[styles.card, styles.envelope]}>
        <RedEnvelopeCard
          redEnvelope={redEnvelope}
          isMultiSelectEnabled={isMultiSelectEnabled}
          isNamed={isReadByName(props)}
          onLongPressItem={onLongPressItem}
          isAssistant={assistantFor === message.creatorId}
          isCreator={viewerId === message.creatorId}
          isDonated={props.isDonated}
          myAmount={props.myAmount}
          myMbtcAmount={props.myMbtcAmount}
          onPressOpenEnvelope={onPressRedEnvelope && (() => onPressRedEnvelope(message))}
        />
      </View>
    )
  }
  // The type is already known to be SHOP_PRODUCT here, so having neither value means that the
  // product is still awaited.
  if (!product) {
    return (
      <View style={[styles.card, styles.awaited]}>
        <Loader />
      </View>
    )
  }
  // Buying is disabled if the quantity is 0, if the viewer or the creator they assist owns the
  // product, or if `isPaidRoom` is not set. The comparison with 0 is strict, so a product without
  // a quantity can still be bought: 0 disables the button, while 3 or undefined does not.
  return (
    <View style={styles.card}>
      <ProductCard
        message={message}
        product={product}
        isNamed={isReadByName(props)}
        onLongPressItem={onLongPressItem}
        isBuyDisabled={
          product.quantity === 0 || isSelf(props, product.ownerId) || !props.isPaidRoom
        }
        onPressBuyProduct={props.onPressBuyProduct}
      >
        {isPayPost(message.paymentRule) && <PaidPostNote {...props} />}
        <VerticalListItemProductMessage
          product={product}
          isMultiSelectEnabled={isMultiSelectEnabled}
          onLongPressItem={onLongPressItem}
          value={textOf(props)}
        />
      </ProductCard>
    </View>
  )
}

/**
 * `awaited` builds on the height of the slide show, so the two change together. In a window 390
 * wide, `CAROUSEL_HEIGHT` is 290, and the loader gets 290 plus 160 times `SCALE`.
 */
const blocks = {
  body: { gap: 6 },
  card: {
    borderWidth: 0.5,
    borderColor: "$neutralLighterColor",
    borderRadius: 8,
    overflow: "hidden",
  },
  envelope: { borderRadius: 2 },
  // Most products have pictures, so reserve space for them.
  awaited: { height: CAROUSEL_HEIGHT + 160 * SCALE },
  voice: { height: 58 * SCALE },
  note: { color: "$neutralColor", fontSize: "$smallUpFontSize" },
  noteText: { color: "$primaryColor" },
} satisfies StyleBlocks
