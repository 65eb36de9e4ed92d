/*
 * Compares each new history with the newest message of the one before, and puts the messages that
 * were added in front into an invisible live region. Their texts are read from the data by id, so
 * a paragraph follows later changes of its message.
 */
import { useEffect, useRef, useState } from "react"
import { nameMessage } from "@/chat-views"
import { type Read, useLive } from "@/data/hooks"
import { useChat } from "../ChatProvider"
import { findPlace, type History } from "./section"

/** Lets screen readers announce the messages that others write while the list is open. */
export const NewMessages = ({ history, isLoading }: NewMessagesProps) => {
  const viewerId = useChat().viewer.id
  const newest = useRef(history[0])
  const [arrivedIds, setArrivedIds] = useState<readonly string[]>([])
  useEffect(() => {
    const known = newest.current
    // Remembered even while loading, so that messages which arrived during that time aren't
    // announced afterwards.
    newest.current = history[0]
    // The place of the message that was the newest equals the number of newer ones: at place 3,
    // three have arrived. If there was none, the whole history is new.
    const count = known ? findPlace(history, known) : history.length
    if (isLoading || count <= 0) return
    // The history starts with the newest message, but is read out in the order of writing. Of
    // eight new messages, the newest five remain.
    const arrived = history.slice(0, Math.min(count, MOST)).reverse()
    setArrivedIds(arrived.filter(({ creatorId }) => creatorId !== viewerId).map(({ id }) => id))
  }, [history, isLoading, viewerId])
  return (
    <div aria-live="polite" data-testid="new_messages" style={INVISIBLE}>
      {arrivedIds.map((id) => (
        <NewMessage key={id} id={id} />
      ))}
    </div>
  )
}

type NewMessagesProps = {
  history: History
  /** Messages from before the list was opened are still arriving. */
  isLoading: boolean
}

const NewMessage = ({ id }: { id: string }) => <p>{useLive(describeMessage, id)?.text}</p>

const describeMessage = (read: Read, id: string) => {
  const message = read("getMessage", { id })
  if (!message) return undefined
  const { type, state, content, creatorId } = message
  const creatorName = read("getUser", { id: creatorId })?.visibleAs
  return { text: nameMessage({ type, state, content, creatorName }) }
}

/** After a longer absence, nobody wants to hear everything. */
const MOST = 5
const INVISIBLE = {
  position: "absolute",
  width: 1,
  height: 1,
  overflow: "hidden",
  clipPath: "inset(50%)",
} as const
