import {
  type RefObject,
  useCallback,
  useEffect,
  useLayoutEffect,
  useReducer,
  useState,
} from "react"
import { useApi } from "@/data/hooks"
import {
  common,
  DEFAULT_TOPIC_ID,
  errorAlert,
  getMessageIdFromUUID,
  type InactiveTopicType,
  SERVICE_TOPIC_IDS,
  TopicsType,
  TopicType,
} from "@/foundation"
import { Navigation, useFocusEffect, useNavigation } from "@/platform/navigation"
import { onConnectionChange } from "@/platform/network"

/**
 * Fetches the room if it isn't stored, and corrects the route if it doesn't name a topic that can
 * be shown. The chat can be rendered when `isSettled` is true. While `isUnreachable` is true, the room
 * can't be fetched, and the hook tries again. The layout effect prevents a flash of the empty screen
 * if nothing has to be fetched.
 */
export const useShownTopic = ({
  roomId,
  topicId,
  commentId,
  inactiveMode,
  isLeavingRoom,
}: Place): { isSettled: boolean; isUnreachable: boolean } => {
  const [isSettled, setIsSettled] = useState(false)
  const [isUnreachable, setIsUnreachable] = useState(false)
  /** Why the service doesn't provide the room. */
  const [refusal, setRefusal] = useState<unknown>()
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0)
  const navigation = useNavigation()
  const getRoom = useApi("getRoom")
  const getTopic = useApi("getTopic")
  const getTopicsByRoom = useApi("getTopicsByRoom")
  const peekToRoom = useApi("peekToRoom")

  // biome-ignore lint/correctness/useExhaustiveDependencies: not for other changes of the route
  useLayoutEffect(() => {
    let isCurrent = true
    const settle = () => {
      setIsUnreachable(false)
      // The comments on a message are stored as a topic that isn't in the room's list of topics.
      if (commentId) return setIsSettled(true)
      const { type: topicType, pinnedMessage } = getTopic({ id: topicId })[0] ?? {}
      if (topicType === TopicType.Comment && pinnedMessage) {
        // A link only contains the id of the topic, not that it consists of comments. Since the
        // comments were opened directly, there is no chat below them to go back to.
        navigation?.setParams({ commentId: getMessageIdFromUUID(pinnedMessage), backToTopic: true })
        return setIsSettled(true)
      }
      const type = inactiveMode ? TopicsType.INACTIVE : TopicsType.ACTIVE
      const [topics] = getTopicsByRoom({ roomId, type })
      const chosen = chooseTopic(topics?.map(({ id }) => id) ?? [], topicId)
      if (chosen === topicId) setIsSettled(true)
      else navigation?.setParams({ topicId: chosen })
    }
    const fetchRoom = async () => {
      try {
        const isAnswered = await peekToRoom({ id: roomId })
        if (!isCurrent) return
        if (isAnswered) settle()
        else setIsUnreachable(true)
      } catch (failure) {
        if (isCurrent) setRefusal(failure)
      }
    }
    const isMissing = !getRoom({ id: roomId })[0]
    if (isMissing && navigation?.isFocused() && !isLeavingRoom.current) fetchRoom()
    else settle()
    return () => {
      isCurrent = false
    }
  }, [roomId, topicId, attempt])

  // Another screen may be open by now. Then the chat closes when the viewer returns to it.
  useFocusEffect(
    useCallback(() => {
      if (refusal !== undefined) leave(refusal)
      return undefined
    }, [refusal]),
  )

  useEffect(() => {
    if (!isUnreachable) return
    const network = onConnectionChange(tryAgain)
    const timer = setInterval(tryAgain, BETWEEN_ATTEMPTS)
    return () => {
      network.remove()
      clearInterval(timer)
    }
  }, [isUnreachable])
  return { isSettled, isUnreachable }
}

/** In ms. */
const BETWEEN_ATTEMPTS = 10_000

type Place = {
  roomId: string
  topicId?: string
  /** If set, the chat shows the comments on this message. */
  commentId?: string
  inactiveMode?: InactiveTopicType
  /** Set once the viewer leaves, so that the room isn't fetched again. */
  isLeavingRoom: RefObject<boolean>
}

/** @param topicIds the topics of the room, the most recently active first */
export const chooseTopic = (topicIds: readonly string[], given?: string): string =>
  given && (SERVICE_TOPIC_IDS.includes(given) || topicIds.includes(given))
    ? given
    : (topicIds[0] ?? DEFAULT_TOPIC_ID)

const leave = async (failure: unknown): Promise<void> => {
  await Navigation.navigate("General", { routeKey: "Rooms" })
  const status = (failure as { response?: { status?: number } }).response?.status
  if (status === 404) errorAlert({ body: common.notFound() })
}
