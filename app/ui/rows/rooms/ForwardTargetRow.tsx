/*
 * Chooses one of three layouts for a room. A single topic without the offer to create one makes
 * the whole row a button; otherwise the topics are listed below the header, either permanently or
 * in a collapsible view. Selection and open state belong to the caller: presses report a topic or
 * a room, and the row changes when new props arrive.
 */
import { View } from "react-native"
import { CREATE_TOPIC_ID, common, getTopicDisplayName } from "@/foundation"
import { CollapseView } from "../../components/CollapseView"
import { TouchableHighlight } from "../../components/Touchable"
import { type StyleBlocks, useStyles } from "../../theme"
import { ForwardMessageHeader } from "./ForwardMessageHeader"
import { TopicItem } from "./TopicItem"

/** A room and its topics, to which a message can be forwarded. */
export const ForwardTargetRow = <Room extends TargetRoom, Topic extends TargetTopic>(
  props: ForwardTargetRowProps<Room, Topic>,
) => {
  const { room, topics, searchValue, isAddCreateTopic = false, onTopicPress, onToggleRoom } = props
  const { canToggleTopics = false, isShowTopics = false, selectedTopics = [] } = props
  const [styles] = useStyles([blocks])
  // Undefined if the room has no topics, which the code below checks before using it.
  const [firstTopic] = topics
  const isSelected = ({ id }: { id: string }) => selectedTopics.some((topic) => topic.id === id)
  // The selection covers several rooms, so topics of other rooms are dropped first. If A, B and C
  // are selected and this room has A and B, the result is "A #B", and the header's own prefix
  // turns it into "#A #B". With nothing selected here it is an empty string, which the code below
  // takes as "not selected".
  const selectedNames = selectedTopics
    .filter(({ id }) => topics.some((topic) => topic.id === id))
    .map(({ name }) => getTopicDisplayName(name))
    .join(" #")
  // Without a selection, the header names the first topic in the neutral colour.
  const names = {
    roomName: room.name,
    roomImage: room.image,
    topicName: selectedNames || getTopicDisplayName(firstTopic?.name),
    searchValue,
    isSelectedTopics: selectedNames !== "",
  }
  const background = selectedNames ? styles.selected : styles.container
  if (firstTopic && topics.length === 1 && !isAddCreateTopic) {
    return (
      <TouchableHighlight
        aria-pressed={selectedNames !== ""}
        onPress={() => onTopicPress?.(firstTopic)}
        style={background}
      >
        <ForwardMessageHeader {...names} hideButtonTopics />
      </TouchableHighlight>
    )
  }

  // Pressing the names picks the first topic while the list is closed. When it is open or there
  // are no topics, the handler is undefined and the header shows the names in a plain view.
  const pressFirst = firstTopic && !isShowTopics ? () => onTopicPress?.(firstTopic) : undefined
  const list = (
    <View style={background}>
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
    </View>
  )
  // Here the list is permanently visible, so the header needs neither the arrow nor the topic
  // names.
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
  // The callback's argument carries the direction: the room itself when opening, nothing when
  // closing. The view does not open by itself through this code; the caller has to pass a new
  // `isShowTopics`.
  return (
    <CollapseView
      hasToggle
      isExpanded={isShowTopics}
      onToggle={() => (isShowTopics ? onToggleRoom?.() : onToggleRoom?.(room))}
      parentStyle={background}
      parent={<ForwardMessageHeader {...names} isShowTopics={isShowTopics} onPress={pressFirst} />}
    >
      {list}
    </CollapseView>
  )
}

/**
 * The least a room must have. The type parameters let the callbacks return the caller's own,
 * richer types.
 */
type TargetRoom = { id: string; name?: string | null; image?: string | null }
type TargetTopic = { id: string; name?: string | null }

/** Represents a new topic that will be created. */
const CREATE_TOPIC = { id: CREATE_TOPIC_ID }

export type ForwardTargetRowProps<Room, Topic> = {
  room: Room
  topics: readonly Topic[]
  searchValue?: string
  /** Whether the topics are visible. */
  isShowTopics?: boolean
  /** The selected topics of all rooms. */
  selectedTopics?: readonly TargetTopic[]
  /** Whether the user can show and hide the topics. */
  canToggleTopics?: boolean
  /** Offers to create a topic. */
  isAddCreateTopic?: boolean
  /**
   * The caller must tell a real topic from the one to be created, by comparing the id with
   * `CREATE_TOPIC_ID`.
   */
  onTopicPress?: (topic: Topic | typeof CREATE_TOPIC) => void
  /** Called with the room whose topics to show, or without a room to hide them. */
  onToggleRoom?: (room?: Room) => void
}

const blocks = {
  container: { backgroundColor: "#fff" },
  selected: { backgroundColor: "$neutralLightestColor" },
} satisfies StyleBlocks
