/*
 * Draws a system row with an avatar and a sentence about the creator, followed by whatever
 * `renderCustomActions` returns for the same props.
 */
import type { ReactNode } from "react"
import { MessageType } from "@/foundation"
import { Avatar, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "../system/texts"
import { VerticalListItemMeta } from "../system/VerticalListItemMeta"

/** Shows that a user has joined or left. */
export const RenderedMetaListItem = (props: MetaListItemProps) => {
  // Without a creator, or with a null name, the name becomes an empty text and the row is still
  // drawn.
  const { name, avatar } = props.creator ?? {}
  const [styles] = useStyles([blocks])
  // Every type but USER_JOINED, even undefined, gets the text for leaving.
  const describe = props.type === MessageType.USER_JOINED ? texts.joined : texts.left
  return (
    <VerticalListItemMeta
      icon={<Avatar inverseColor rounded size={30} source={{ uri: avatar }} title={name ?? ""} />}
      name="system_message"
    >
      <Text style={styles.text}>{describe({ name: name ?? "" })}</Text>
      {props.renderCustomActions?.(props)}
    </VerticalListItemMeta>
  )
}

type MetaListItemProps = {
  type?: MessageType
  creator?: { name?: string | null; avatar?: string | null }
  /** The result is shown after the text. */
  renderCustomActions?: (props: MetaListItemProps) => ReactNode
}

const blocks = {
  text: { flex: 1, color: "$neutralColor", fontSize: "$smallUpFontSize" },
} satisfies StyleBlocks
