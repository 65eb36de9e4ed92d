/*
 * Draws an order as a service row with three parts: a quote of the product, a text for the
 * viewer's side of the deal, and a link to a direct chat with the other party. The ids in the
 * content drive four lookups, whose results fill in the row as they arrive. The looked-up product
 * message is also what the chat's greeting quotes.
 */
import { memo } from "react"
import {
  hasNewDetails,
  useGetMessageFromServer,
  useGetProduct,
  useGetRoom,
  useGetUser,
} from "@/data/hooks"
import { MessageType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Avatar, ParsedText, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { VerticalListItemQuote } from "../messages/VerticalListItemQuote"
import { noticeText, ServiceRow } from "../system/ServiceRow"
import { VerticalListItemMeta } from "../system/VerticalListItemMeta"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { describeOrder } from "./describeOrder"
import { texts } from "./texts"
import { useOrderChat } from "./useOrderChat"

/** A message about an order: the product, and a link to a chat with the seller or the buyer. */
export const VerticalListItemOrder = memo((props: VerticalListItemProps) => {
  const { content = {}, creatorName, creatorAvatar, date, viewerId, onPressWord } = props
  // The empty strings stand in for ids that the content lacks, so the lookups below get a string
  // for these three.
  const { roomId = "", topicId = "", messageUUID = "", productId, ownerId, senderId } = content
  const [styles] = useStyles([blocks])
  // The sender of an order is its buyer, and any other viewer gets the seller's side. With
  // senderId "7" and ownerId "9", viewer "7" is offered a chat with "9", and viewer "9" a chat
  // with "7".
  const isCustomer = viewerId === senderId
  const otherId = isCustomer ? ownerId : senderId
  const { data: room } = useGetRoom({ id: roomId }, hasNewDetails)
  const { data: product } = useGetProduct({ id: productId, roomId })
  const { data: offer } = useGetMessageFromServer({ uuid: messageUUID, roomId, topicId })
  const { data: other } = useGetUser({ id: otherId })
  const openChat = useOrderChat()

  // The topic comes from the product's message, not from the order's content, so it is undefined
  // until that message has loaded.
  const openOffer = () =>
    void Navigation.navigate("RoomChatWithMessage", {
      roomId,
      topicId: offer?.topicId ?? undefined,
      messageUuid: messageUUID,
    })
  // The title is both the visible link and its accessibility label.
  const chatTitle = isCustomer ? texts.privateWithSeller() : texts.privateWithCustomer()
  return (
    <ServiceRow creatorName={creatorName} creatorAvatar={creatorAvatar} date={date}>
      <VerticalListItemQuote
        creatorName={room?.name ?? ""}
        onPressItem={openOffer}
        product={product}
        type={MessageType.SHOP_PRODUCT}
      />
      <ParsedText onPress={onPressWord} style={noticeText}>
        {describeOrder({
          content,
          isCustomer,
          userName: other?.nameAlias ?? other?.name,
          productName: product?.name,
        })}
      </ParsedText>
      <TouchableOpacity
        accessibilityLabel={chatTitle}
        onPress={() => openChat({ id: otherId, user: other }, offer)}
      >
        <VerticalListItemMeta
          containerStyle={blocks.link}
          icon={
            <Avatar
              containerStyle={blocks.avatar}
              rounded
              size={30}
              source={{ uri: other?.avatar }}
              title={other?.visibleAs ?? ""}
            />
          }
        >
          <Text style={styles.linkText}>{chatTitle}</Text>
        </VerticalListItemMeta>
      </TouchableOpacity>
    </ServiceRow>
  )
})

/**
 * The containerStyle props take their blocks from here directly, while linkText goes through
 * useStyles first.
 */
const blocks = {
  link: { marginHorizontal: 0 },
  avatar: { backgroundColor: "$lightColor" },
  linkText: { color: "$primaryColor", fontSize: "$smallFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
