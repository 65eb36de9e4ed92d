import { memo } from "react"
import { MessageType } from "@/foundation"
import { Avatar, Text, useStyles } from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { texts } from "./texts"
import { metaText, VerticalListItemMeta } from "./VerticalListItemMeta"

/** Shows that a user has joined or left. */
export const VerticalListItemRoomCreated = memo(
  ({ type, creatorName, creatorAvatar, isVerifiedCreator }: VerticalListItemProps) => {
    const [styles] = useStyles([metaText])
    const hasJoined = type === MessageType.USER_JOINED || type === MessageType.ROOM_CREATED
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
          {(hasJoined ? texts.joined : texts.left)({ name: creatorName ?? "" })}
        </Text>
      </VerticalListItemMeta>
    )
  },
)

/** Keeps the text direction of the sentence, even if it starts with a right-to-left name. */
const asSentence = { dir: "ltr" }
