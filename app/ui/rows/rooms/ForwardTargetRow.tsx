import { ScrollView, View } from "react-native"
import { CREATE_TOPIC_ID, common, getTopicDisplayName } from "@/foundation"
import { CollapseView } from "../../components/CollapseView"
import { TouchableHighlight } from "../../components/Touchable"
import { type StyleBlocks, useStyles } from "../../theme"
import { ForwardMessageHeader } from "./ForwardMessageHeader"
import { TopicItem } from "./TopicItem"

/**
 * A room whose topics a message can be sent on to. It isn't memoised: the room and its topics are
 * records, which change in place.
 */
export const ForwardTargetRow = <Room extends TargetRoom, Topic extends TargetTopic>(
  props: ForwardTargetRowProps<Room, Topic>,
) => {
  const { room, topics, searchValue, isAddCreateTopic = false, onTopicPress, onToggleRoom } = props
  const { canToggleTopics = false, isShowTopics = false, selectedTopics = [] } = props
  const [styles] = useStyles([blocks])
  const [firstTopic] = topics
  const isSelected = ({ id }: { id: string }) => selectedTopics.some((topic) => topic.id === id)
  const selectedNames = selectedTopics
    .filter(({ id }) => topics.some((topic) => topic.id === id))
    .map(({ name }) => getTopicDisplayName(name))
    .join(" #")
  const names = {
    roomName: room.name,
    roomImage: room.image,
    topicName: selectedNames || getTopicDisplayName(firstTopic?.name),
    searchValue,
    isSelectedTopics: selectedNames !== "",
  }
  const ground = selectedNames ? styles.selected : styles.container
  if (firstTopic && topics.length === 1 && !isAddCreateTopic) {
    return (
      <TouchableHighlight onPress={() => onTopicPress?.(firstTopic)} style={ground}>
        <ForwardMessageHeader {...names} hideButtonTopics />
      </TouchableHighlight>
    )
  }

  const pressFirst = firstTopic && !isShowTopics ? () => onTopicPress?.(firstTopic) : undefined
  const list = (
    <ScrollView keyboardShouldPersistTaps="handled" style={ground}>
      {topics.map((topic) => (
        <TopicItem
          key={topic.id}
          name={getTopicDisplayName(topic.name)}
          searchValue={searchValue}
          isSelectedTopic={isSelected(topic)}
          onPress={() => onTopicPress?.(topic)}
        />
      ))}
      {isAddCreateTopic && (
        <TopicItem
          name={common.createNewTopic()}
          isSelectedTopic={isSelected(CREATE_TOPIC)}
          onPress={() => onTopicPress?.(CREATE_TOPIC)}
        />
      )}
    </ScrollView>
  )
  if (!canToggleTopics) {
    return (
      <View>
        <ForwardMessageHeader
          roomName={room.name}
          roomImage={room.image}
          hideButtonTopics
          onPress={pressFirst}
        />
        {list}
      </View>
    )
  }
  return (
    <CollapseView
      isExpanded={isShowTopics}
      onToggle={() => (isShowTopics ? onToggleRoom?.() : onToggleRoom?.(room))}
      parentStyle={ground}
      parent={<ForwardMessageHeader {...names} isShowTopics={isShowTopics} onPress={pressFirst} />}
    >
      {list}
    </CollapseView>
  )
}

type TargetRoom = { id: string; name?: string | null; image?: string | null }
type TargetTopic = { id: string; name?: string | null }

/** Stands for a topic that is still to be created. */
const CREATE_TOPIC = { id: CREATE_TOPIC_ID }

export type ForwardTargetRowProps<Room, Topic> = {
  room: Room
  topics: readonly Topic[]
  searchValue?: string
  /** The room is unfolded. */
  isShowTopics?: boolean
  /** Of any rooms. */
  selectedTopics?: readonly TargetTopic[]
  /** The topics can be folded up. */
  canToggleTopics?: boolean
  /** Offers to create a topic. */
  isAddCreateTopic?: boolean
  onTopicPress?: (topic: Topic | typeof CREATE_TOPIC) => void
  /** Gets the room that shall unfold, and nothing when it shall fold up. */
  onToggleRoom?: (room?: Room) => void
}

const blocks = {
  container: { backgroundColor: "#fff" },
  selected: { backgroundColor: "$neutralLightestColor" },
} satisfies StyleBlocks
