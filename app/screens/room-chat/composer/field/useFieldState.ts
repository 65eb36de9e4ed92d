import { type RefObject, useEffect, useMemo } from "react"
import type { TextInput } from "react-native"
import type { Message, Topic, User } from "@/data/protocol"
import { hapticTrigger } from "@/foundation"
import { describeNamedTopic, hasNamedTopic } from "./namedTopic"
import { storedBefore } from "./shownText"
import { findMentionUsers, getTopicsForDropdown, wordAt } from "./suggestions"
import { useFieldText } from "./useFieldText"

/**
 * The text of the field, with the suggestions for the current word and a notice about its topic.
 */
export const useFieldState = ({
  inputRef,
  roomMembers,
  activeTopics,
  storedTopics,
  isAddTopicRestricted,
  editMessage,
  draftMessage,
}: FieldStateOptions) => {
  const field = useFieldText(inputRef, draftMessage?.content?.message ?? "")
  const { value, shown, caret, setValue } = field

  const editedId = editMessage?.id
  // biome-ignore lint/correctness/useExhaustiveDependencies: changes of the message must not reset the text
  useEffect(() => {
    if (!editMessage) return
    setValue(newTexts.get(editMessage.id) ?? editMessage.content?.message ?? "")
    inputRef.current?.focus()
    hapticTrigger()
  }, [editedId])

  const word = caret === undefined ? "" : wordAt(shown, caret)
  const mentionUsers = useMemo(() => findMentionUsers(roomMembers, word), [roomMembers, word])
  const topicSuggestions = useMemo(
    () =>
      isAddTopicRestricted
        ? undefined
        : getTopicsForDropdown({ topics: activeTopics, lastWord: word }),
    [activeTopics, isAddTopicRestricted, word],
  )
  const topicNotice = useMemo(
    () =>
      isAddTopicRestricted ? undefined : describeNamedTopic(value, { activeTopics, storedTopics }),
    [value, activeTopics, storedTopics, isAddTopicRestricted],
  )
  return {
    ...field,
    newTexts,
    mentionUsers,
    topicSuggestions,
    topicNotice,
    hasNamedTopic: () =>
      hasNamedTopic(
        value,
        caret === undefined ? undefined : storedBefore(shown, caret).length,
        activeTopics,
      ),
  }
}

/**
 * New texts of edits that the service refused or that the user left, by the id of the message. The
 * next edit of the message starts with this text, also in another composer: that of a paid post is
 * closed when the service answers.
 */
const newTexts = new Map<string, string>()

type FieldStateOptions = {
  inputRef: RefObject<TextInput | null>
  /** The people whom a message can mention. */
  roomMembers: readonly User[]
  /** The topics in which the viewer can write. */
  activeTopics: readonly Topic[]
  storedTopics: readonly Topic[]
  /** The viewer can't create topics. */
  isAddTopicRestricted: boolean
  editMessage?: Message
  draftMessage?: Message
}
