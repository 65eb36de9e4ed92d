import { type RefObject, useMemo } from "react"
import type { TextInput } from "react-native"
import type { Topic, User } from "@/data/protocol"
import type { Composition } from "../composition"
import { hasNamedTopic } from "./namedTopic"
import { storedBefore } from "./shownText"
import { findMentionUsers, getTopicsForDropdown, wordAt } from "./suggestions"
import { useFieldText } from "./useFieldText"

/** The text of the field, with the suggestions for the current word. */
export const useFieldState = ({
  inputRef,
  composition,
  roomMembers,
  activeTopics,
  isAddTopicRestricted,
}: FieldStateOptions) => {
  const field = useFieldText(inputRef, composition)
  const { value, shown, caret } = field

  const word = caret === undefined ? "" : wordAt(shown, caret)
  const mentionUsers = useMemo(() => findMentionUsers(roomMembers, word), [roomMembers, word])
  const topicSuggestions = useMemo(
    () =>
      isAddTopicRestricted
        ? undefined
        : getTopicsForDropdown({ topics: activeTopics, lastWord: word }),
    [activeTopics, isAddTopicRestricted, word],
  )
  return {
    ...field,
    mentionUsers,
    topicSuggestions,
    hasNamedTopic: () =>
      hasNamedTopic(
        value,
        caret === undefined ? undefined : storedBefore(shown, caret).length,
        activeTopics,
      ),
  }
}

type FieldStateOptions = {
  inputRef: RefObject<TextInput | null>
  composition: Composition
  /** The people whom a message can mention. */
  roomMembers: readonly User[]
  /** The topics in which the viewer can write. */
  activeTopics: readonly Topic[]
  /** The viewer can't create topics. */
  isAddTopicRestricted: boolean
}
