import { useGetCommentsCount, useLocale, useMuteTopic } from "@/data/hooks"
import { hapticTrigger, noop, shouldUpdateObject } from "@/foundation"
import { Header as Bar, Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import { messages } from "../messages"
import { BAR } from "./bar"

/** Stands in the place of the room's header above the comments on a message. */
export const CommentsHeader = (props: CommentsHeaderProps) => {
  const { uuid, topicId, muted, shouldRefetchCommentsCounter } = props
  const [styles] = useStyles([blocks])
  useLocale()
  const comments = useGetCommentsCount({ uuid, shouldRefetchCommentsCounter }, hasOtherCount)
  const count = comments.data?.count ?? 0
  const toggleMute = useMuteTopic()
  return (
    <Bar
      backType="ARROW"
      centerComponent={
        <Text numberOfLines={1} role="heading" style={styles.title}>
          {count ? messages.commentsHeader({ count }) : messages.leaveComment()}
        </Text>
      }
      rightComponent={
        <Icon
          name={muted ? "volume-off" : "volume-on"}
          size={18}
          color="$toolbarColor"
          accessibilityLabel={muted ? messages.unmuteTopic() : messages.muteTopic()}
          onPress={() => {
            hapticTrigger()
            toggleMute({ id: topicId })?.catch(noop)
          }}
          containerStyle={blocks.mute}
        />
      }
      containerStyle={blocks.bar}
    />
  )
}

type CommentsHeaderProps = {
  /** Of the message that the comments belong to. */
  uuid: string
  topicId: string
  muted: boolean
  /** Another value reads the count again. */
  shouldRefetchCommentsCounter: boolean
}

const hasOtherCount = shouldUpdateObject(["count"])

const blocks = {
  bar: BAR,
  title: { color: "$toolbarColor", fontSize: "$middleFontSize", fontWeight: "bold" },
  mute: {
    width: 32,
    height: 32,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: "$neutralLighterColor",
  },
} satisfies StyleBlocks
