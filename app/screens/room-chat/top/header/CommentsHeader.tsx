/*
 * Renders the bar above a message's comments, with a title that depends on their number and a
 * round button that mutes or unmutes the topic. The count is queried by the message's `uuid`,
 * while muting and the topic events go by `topicId`. No copy of `muted` is kept here, so the icon
 * and its label change only when the parent passes a new value.
 */
import { View } from "react-native"
import { useGetCommentsCount, useMuteTopic } from "@/data/hooks"
import { failureAlert, hapticTrigger, SCALE } from "@/foundation"
import {
  Header as Bar,
  fontSizeInBar,
  Icon,
  type StyleBlocks,
  sizeInBar,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { texts } from "../texts"
import { useTopicEvents } from "../useTopicEvents"
import { BAR } from "./bar"

/** Replaces the room's header above the comments on a message. */
export const CommentsHeader = (props: CommentsHeaderProps) => {
  const { uuid, roomId, topicId, muted, shouldRefetchCommentsCounter } = props
  const [styles] = useStyles([blocks])
  const comments = useGetCommentsCount({ uuid, shouldRefetchCommentsCounter })
  // Missing data counts as 0, and 0 selects the invitation to comment, so the title never shows a
  // zero.
  const count = comments.data?.count ?? 0
  const toggleMute = useMuteTopic()
  useTopicEvents(roomId, topicId)
  return (
    <Bar
      backType="ARROW"
      centerComponent={
        <Text numberOfLines={1} role="heading" style={styles.title}>
          {count ? texts.commentsHeader({ count }) : texts.leaveComment()}
        </Text>
      }
      rightComponent={
        <TouchableOpacity
          accessibilityLabel={muted ? texts.unmuteTopic() : texts.muteTopic()}
          onPress={() => {
            hapticTrigger()
            // The call may return nothing instead of a promise, and `?.` then skips the `catch`.
            toggleMute({ id: topicId })?.catch(failureAlert)
          }}
          style={styles.mute}
        >
          <View style={styles.circle}>
            <Icon
              name={muted ? "volume-off" : "volume-on"}
              size={sizeInBar(18)}
              color="$toolbarColor"
            />
          </View>
        </TouchableOpacity>
      }
      containerStyle={blocks.bar}
    />
  )
}

type CommentsHeaderProps = {
  /** Uuid of the message that the comments belong to. */
  uuid: string
  roomId: string
  topicId: string
  muted: boolean
  /** When this value changes, the number of comments is read again. */
  shouldRefetchCommentsCounter: boolean
}

/**
 * Width and height share this value and the radius is half of it, which turns the square into a
 * circle.
 */
const CIRCLE = sizeInBar(32, 44) * SCALE

const blocks = {
  bar: BAR,
  title: { color: "$toolbarColor", fontSize: fontSizeInBar(16), fontWeight: "bold" },
  mute: { alignItems: "center", justifyContent: "center", minWidth: 40, minHeight: 40 },
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: CIRCLE,
    height: CIRCLE,
    borderWidth: 1,
    borderRadius: CIRCLE / 2,
    borderColor: "$neutralLighterColor",
  },
} satisfies StyleBlocks
