import { memo } from "react"
import { MessageType } from "@/foundation"
import { Avatar, Text, useStyles } from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { messages } from "./messages"
import { metaText, VerticalListItemMeta } from "./VerticalListItemMeta"

/** Somebody came or went. */
export const VerticalListItemRoomCreated = memo(
  ({ type, creatorName, creatorAvatar, isVerifiedCreator }: VerticalListItemProps) => {
    const [styles] = useStyles([metaText])
    const hasCome = type === MessageType.USER_JOINED || type === MessageType.ROOM_CREATED
    return (
      <VerticalListItemMeta
        icon={
          <Avatar
            inverseColor
            isVerified={isVerifiedCreator ?? undefined}
            rounded
            size={30}
            source={{ uri: creatorAvatar }}
            title={creatorName}
          />
        }
        name="system_message"
      >
        <Text {...asSentence} style={styles.text}>
          {(hasCome ? messages.joined : messages.left)({ name: creatorName ?? "" })}
        </Text>
      </VerticalListItemMeta>
    )
  },
)

/** Runs the way of its language, not of the name that it begins with. */
const asSentence = { dir: "ltr" }
