/*
 * Picks a sentence by the message's type, fills in the creator's name and shows it in a pill, with
 * the creator's avatar in place of the usual icon.
 */
import { memo } from "react"
import { lookUp } from "@/foundation"
import { Avatar, Text, useStyles } from "@/ui"
import type { ShownBy } from "../messages/chooseRow"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { texts } from "./texts"
import { metaText, VerticalListItemMeta } from "./VerticalListItemMeta"

/** Shows that a user has joined or left. */
export const VerticalListItemRoomCreated = memo(
  ({ type, creatorName, creatorAvatar, isVerifiedCreator }: VerticalListItemProps) => {
    const [styles] = useStyles([metaText])
    return (
      <VerticalListItemMeta
        icon={
          <Avatar
            inverseColor
            isVerified={isVerifiedCreator}
            rounded
            size={30}
            source={{ uri: creatorAvatar }}
            title={creatorName}
          />
        }
        name="system_message"
      >
        <Text {...asSentence} style={styles.text}>
          {lookUp(TEXTS, type)?.({ name: creatorName })}
        </Text>
      </VerticalListItemMeta>
    )
  },
)

/**
 * The `Record` type makes the compiler ask for an entry here when a type is added to the "member"
 * rows. For a type without an entry, the optional call yields undefined and the pill stays without
 * text. The creation of a room reads as its creator joining.
 */
const TEXTS: Record<ShownBy<"member">, (values: { name: string }) => string> = {
  ROOM_CREATED: texts.joined,
  USER_JOINED: texts.joined,
  USER_LEFT: texts.left,
}

/** Keeps the text direction of the sentence, even if it starts with a right-to-left name. */
const asSentence = { dir: "ltr" }
