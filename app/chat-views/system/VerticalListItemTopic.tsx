/*
 * Builds pills of the form "creator, verb, #topic" from three separate texts, so that the names
 * can be bold and cut on their own. Deleted and restored topics share `ChangedTopic` and differ
 * only in the verb that they pass.
 */
import { memo } from "react"
import { SCALE } from "@/foundation"
import { Text, useStyles } from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { texts } from "./texts"
import { metaText, VerticalListItemMeta } from "./VerticalListItemMeta"

type TopicRowProps = Pick<VerticalListItemProps, "content" | "creatorName">

/**
 * Uses the pill's default icon and test ID, unlike the two rows below.
 */
export const VerticalListItemTopicCreated = memo(({ content, creatorName }: TopicRowProps) => {
  const [styles] = useStyles([metaText])
  return (
    <VerticalListItemMeta>
      <Text numberOfLines={Math.round(SCALE)} style={[styles.bold, styles.cut]}>
        {creatorName}
      </Text>
      <Text style={styles.text}>{texts.created()}</Text>
      <TopicName name={content?.name} />
    </VerticalListItemMeta>
  )
})

export const VerticalListItemTopicDeleted = memo((props: TopicRowProps) => (
  <ChangedTopic {...props} describe={texts.deleted} />
))

export const VerticalListItemTopicRestored = memo((props: TopicRowProps) => (
  <ChangedTopic {...props} describe={texts.restored} />
))

/**
 * `describe` is passed as a function and called during rendering. The creator's name isn't cut
 * here, unlike in the row for a new topic.
 */
const ChangedTopic = ({
  content,
  creatorName,
  describe,
}: TopicRowProps & { describe: () => string }) => {
  const [styles] = useStyles([metaText])
  return (
    <VerticalListItemMeta iconName="trash-bold" name="system_message">
      <Text style={styles.bold}>{creatorName}</Text>
      <Text style={styles.text}>{describe()}</Text>
      <TopicName name={content?.name} />
    </VerticalListItemMeta>
  )
}

/**
 * The number of lines grows with the scale: one at a `SCALE` of 1, two at 1.5. Without a name only
 * "#" is shown.
 */
const TopicName = ({ name = "" }: { name?: string }) => {
  const [styles] = useStyles([metaText])
  return (
    <Text numberOfLines={Math.round(SCALE)} style={[styles.bold, styles.cut]}>
      {`#${name}`}
    </Text>
  )
}
