/*
 * Holds the state of the forward screens: the search, the selected topics, the text and the
 * expanded room. Rooms and topics become candidates in a steady order, `searchTargets` narrows
 * them to the rows of the list, and an effect then drops selected topics that have no row any
 * more. Forwarding allows several topics and an optional comment, whereas moving allows exactly
 * one topic, which can be a new one named in the same text field. Both end in `submit`, which
 * hands over to `useForwarding`.
 */
import { useCallback, useDeferredValue, useEffect, useMemo, useState } from "react"
import { View } from "react-native"
import { useGetTopicsByRooms, useGetViewer } from "@/data/hooks"
import type { Room, Topic } from "@/data/protocol"
import {
  CREATE_TOPIC_ID,
  getTopicDisplayName,
  MessageType,
  SCALE,
  SPECIAL_CHARS,
} from "@/foundation"
import { keepingFocus } from "@/platform/inputs"
import { SteadyList } from "@/platform/lists"
import { useAskBeforeLeaving } from "@/platform/updates"
import { Button, InputSearch, NoResults, RoomsList, type StyleBlocks } from "@/ui"
import { useSteadyOrder } from "../useSteadyOrder"
import type { Forwarded } from "./deliver"
import { ForwardFrame } from "./ForwardFrame"
import { ForwardInput } from "./ForwardInput"
import { ForwardPreview } from "./ForwardPreview"
import { type Candidate, findCandidates, searchTargets, type Target } from "./targets"
import { texts } from "./texts"
import { useForwarding } from "./useForwarding"

/** Lets the viewer choose the topics to forward messages to, or the topic to move them to. */
export const ForwardMessage = ({
  messages,
  rooms,
  isShareExt = false,
  isMoveToTopic = false,
  defaultMessage,
  selectedTopics = [],
}: ForwardMessageProps) => {
  const [first] = messages
  const { data: viewer } = useGetViewer(false)
  const [typed, setTyped] = useState("")
  // Show the typed letter before searching, so that typing stays fast.
  const searchValue = useDeferredValue(typed)
  const candidates = useCandidates({
    rooms,
    isMoveToTopic,
    viewerId: viewer?.id,
    sourceTopicId: first?.topicId,
  })

  // Evaluated for the first render only. A move starts with the first topic on offer, or with a
  // new topic if there is none, so one entry is selected from the start.
  const [selection, setSelection] = useState<readonly Selected[]>(() =>
    isMoveToTopic ? [candidates[0]?.topics[0]?.topic ?? { id: CREATE_TOPIC_ID }] : selectedTopics,
  )
  const targets = useMemo(
    () => searchTargets(candidates, { searchValue, selection, isMoveToTopic }),
    [candidates, searchValue, selection, isMoveToTopic],
  )
  // `targets` depends on the selection and this effect changes the selection, so the two could run
  // in circles. They come to rest because `keepShown` returns the same array when nothing has to
  // go.
  useEffect(() => setSelection((selected) => keepShown(selected, targets)), [targets])
  // The entry for a new topic has an `id` but no `name`, so it is left out here. With only that
  // entry selected, `topics` is empty and 1 > 0 makes `isCreateTopic` true.
  const topics = selection.filter((topic) => "name" in topic)
  const isCreateTopic = selection.length > topics.length

  const sharedText = isShareExt ? first?.content?.message : undefined
  // Kept in state so that the text to compare with stays the same when the props change. An empty
  // `defaultMessage` still takes precedence over the shared text, because `??` skips only null and
  // undefined.
  const [firstText] = useState(defaultMessage ?? sharedText ?? "")
  const [text, setText] = useState(firstText)
  // Choosing the topics again takes a moment, so don't ask because of them.
  useAskBeforeLeaving(text !== firstText)
  const [expandedRoom, setExpandedRoom] = useState(() =>
    isMoveToTopic || rooms.length === 1 ? rooms[0] : undefined,
  )

  const { forward, move, isBusy } = useForwarding({ messages, isShareExt })
  const isOnlyText = isShareExt && first?.type === MessageType.TEXT
  // A move needs a selection, and a name if the topic is new. Forwarding needs a topic; the
  // comment may be empty, except for a shared plain text, where the comment replaces the text and
  // nothing would be left to send.
  const isReady = isMoveToTopic
    ? selection.length > 0 && !(isCreateTopic && !text)
    : topics.length > 0 && !(isOnlyText && !text.trim())
  const submit = () => {
    // The name field calls this on Enter without looking at `isReady`, so the disabled button
    // alone isn't enough.
    if (!isReady || isBusy) return
    if (!isMoveToTopic) forward({ topics, comment: text })
    else if (rooms[0]) {
      const place = isCreateTopic ? { topicName: text } : { topicId: topics[0]?.id }
      move({ roomId: rooms[0].id, ...place })
    }
  }

  // The update function receives the current selection, so the callback changes only with the mode
  // and not with each press.
  const pressTopic = useCallback(
    (topic: Selected) =>
      setSelection((selected) => (isMoveToTopic ? [topic] : toggle(selected, topic))),
    [isMoveToTopic],
  )
  const renderTarget = ({ item: { room, topics: shown } }: { item: Target }) => (
    <RoomsList.ForwardMessageListItem
      room={room}
      topics={shown}
      searchValue={searchValue}
      canToggleTopics={!isMoveToTopic}
      isAddCreateTopic={isMoveToTopic}
      isShowTopics={room.id === expandedRoom?.id}
      selectedTopics={selection}
      onTopicPress={pressTopic}
      onToggleRoom={isMoveToTopic ? undefined : setExpandedRoom}
    />
  )

  // For a new topic, the button shows the name as it is being typed.
  const name = isCreateTopic ? text : getTopicDisplayName(topics[0]?.name)
  return (
    <ForwardFrame isMoveToTopic={isMoveToTopic}>
      <InputSearch testID="search_input" onChangeText={setTyped} containerStyle={blocks.search} />
      <SteadyList
        searchText={searchValue}
        // The list is a DOM element, which doesn't know React Native's `testID`.
        data-testid="groups_list"
        data={targets}
        extraData={[selection, expandedRoom, searchValue]}
        keyExtractor={({ room }) => room.id}
        renderItem={renderTarget}
        recycleItems
        estimatedItemSize={ROW_HEIGHT}
        ListEmptyComponent={searchValue ? NoResults : undefined}
        style={FILLING}
      />
      <ForwardPreview messages={messages} isShareExt={isShareExt} isMoveToTopic={isMoveToTopic} />
      {isMoveToTopic && (
        // Keep the focus in the field: if the name is taken, the user types another one.
        <View {...keepingFocus}>
          <Button
            testID="send_moved_message_button"
            color="primary"
            title={texts.moveTo({ topic: `#${name}` })}
            disabled={!isReady}
            loading={isBusy}
            onPress={submit}
            containerStyle={blocks.move}
          />
        </View>
      )}
      {(!isMoveToTopic || isCreateTopic) && (
        <ForwardInput
          text={text}
          isTopicName={isMoveToTopic}
          isReady={isReady}
          isBusy={isBusy}
          onChangeText={(written) =>
            setText(isMoveToTopic ? written.replace(SPECIAL_CHARS, "") : written)
          }
          onSubmit={submit}
        />
      )}
    </ForwardFrame>
  )
}

type ForwardMessageProps = {
  /** At least one. */
  messages: readonly Forwarded[]
  /** The rooms to choose from. */
  rooms: readonly Room[]
  /** The message comes from another application. */
  isShareExt?: boolean
  /**
   * Moving uses only the first of the `rooms`, both for the expanded row and as the destination.
   */
  isMoveToTopic?: boolean
  /** The initial text of the comment. */
  defaultMessage?: string
  /**
   * Selected at the start when forwarding; ignored when moving.
   */
  selectedTopics?: readonly Topic[]
}

/** A topic, or `CREATE_TOPIC_ID` for a new one. */
type Selected = Topic | { id: string }

/**
 * The candidates are computed from the steady lists, so a room that becomes active while the
 * screen is open doesn't jump to another row under the user's finger.
 */
const useCandidates = ({
  rooms,
  ...scope
}: {
  rooms: readonly Room[]
  isMoveToTopic: boolean
  viewerId?: string
  sourceTopicId?: string | null
}): readonly Candidate[] => {
  const { isMoveToTopic, viewerId, sourceTopicId } = scope
  const roomIds = useMemo(() => rooms.map(({ id }) => id), [rooms])
  const { data: topics = NO_TOPICS } = useGetTopicsByRooms({ roomIds })
  const steadyRooms = useSteadyOrder(rooms)
  const steadyTopics = useSteadyOrder(topics)
  return useMemo(
    () =>
      findCandidates({
        rooms: steadyRooms,
        topics: steadyTopics,
        viewerId,
        sourceTopicId,
        isMoveToTopic,
      }),
    [steadyRooms, steadyTopics, viewerId, sourceTopicId, isMoveToTopic],
  )
}

/**
 * One shared array, because a new `[]` in each render would look like changed topics while they
 * are loading.
 */
const NO_TOPICS: readonly Topic[] = []

/**
 * Compares by `id`, since the same topic can come as a different object after an update. A new
 * topic is added at the end, so the order of choosing is kept.
 */
const toggle = (selected: readonly Selected[], topic: Selected) =>
  selected.some(({ id }) => id === topic.id)
    ? selected.filter(({ id }) => id !== topic.id)
    : [...selected, topic]

/** Deselects topics that the list no longer shows. */
const keepShown = (selected: readonly Selected[], targets: readonly Target[]) => {
  const shown = new Set(targets.flatMap(({ topics }) => topics.map(({ id }) => id)))
  // The new topic stays selected whatever the list shows.
  const kept = selected.filter(({ id }) => id === CREATE_TOPIC_ID || shown.has(id))
  // Returning the array that came in tells React that nothing has changed. If two topics are
  // selected and one has lost its row, a new array with the other is returned.
  return kept.length < selected.length ? kept : selected
}

const ROW_HEIGHT = 62 * SCALE
const FILLING = { flex: 1 }

const blocks = {
  search: { marginVertical: 8, marginHorizontal: 16 },
  move: { marginVertical: 8, marginHorizontal: 16 },
} satisfies StyleBlocks
