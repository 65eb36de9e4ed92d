/*
 * Chooses the buttons below the messages from `rights.footer` and renders nothing for other
 * values, such as "composer", for which the chat body shows the composer itself. If the service
 * refuses a join, the room is fetched again before the invitation is declined or the failure
 * reported. The topic button follows or restores the topic, then opens it.
 */
import { type RefObject, useState } from "react"
import {
  useApi,
  useApiWithState,
  useFollowTopic,
  useGuestHandler,
  useRestoreTopic,
  useSynced,
} from "@/data/hooks"
import { common, failureAlert, getTopicDisplayName, noop } from "@/foundation"
import { isRefusal } from "@/platform/http"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { StickedButtons } from "@/ui"
import { useUpdateEffect } from "@/ui/hooks"
import { useChat } from "./ChatProvider"

/**
 * Replaces the composer if the viewer first has to join the room, or to follow or restore the
 * topic.
 */
export const Footer = (props: FooterProps) => {
  const { footer } = useChat().rights
  if (footer === "join" || footer === "joinToComment") return <JoinButtons {...props} />
  if (footer === "follow" || footer === "restore") return <TopicButton />
  return null
}

type FooterProps = {
  /** Set once the viewer leaves, so that the screen doesn't bring the room back. */
  isLeavingRoom: RefObject<boolean>
}

const JoinButtons = ({ isLeavingRoom }: FooterProps) => {
  const { room, rights } = useChat()
  const roomId = room.id
  const { guestHandler } = useGuestHandler()
  const [isJoining, setIsJoining] = useState(false)
  const isDiscovered = useRouteParameters("RoomChat").routeKey === "Discovery"
  const joinRoom = useApi("joinRoom")
  const declineInvitation = useApi("declineInvitation")
  const syncRoom = useApi("syncRoom")
  /**
   * Fetches the room again. If its owner has closed it or made it private, `syncRoom` closes the preview
   * and tells the user why. After any other failure, the preview stays open.
   */
  const checkRoom = () => syncRoom({ id: roomId }).catch(noop)
  const isSynced = useSynced()
  useUpdateEffect(() => {
    // Runs only when `isSynced` turns true; the change back to false fetches nothing.
    if (isSynced) checkRoom()
  }, [isSynced])

  const reject = async () => {
    isLeavingRoom.current = true
    await declineInvitation({ roomId }).catch(failureAlert)
  }
  const join = async () => {
    setIsJoining(true)
    try {
      await joinRoom({ id: roomId })
    } catch (failure) {
      // `checkRoom` swallows its own failures, so this await can't throw out of the catch block,
      // and the original `failure` still decides what follows.
      if (isRefusal(failure)) await checkRoom()
      // The fetch may have made the room invalid. No second alert follows then, and `finally`
      // still resets the loading state.
      if (!room.isValid()) return
      // A status of 400 declines the invitation without an alert about the join. A failure without
      // a `response` gives undefined here and is reported.
      if ((failure as Refusal).response?.status === 400) await reject()
      else failureAlert(failure)
    } finally {
      setIsJoining(false)
    }
  }
  const joining = { action: guestHandler(join), loading: isJoining }
  if (rights.footer === "joinToComment") {
    const button = { title: common.joinToComment(), ...joining, style: CANCEL }
    return <StickedButtons buttons={[button]} />
  }
  // The reject button has no action during a join, so a tap can't decline the invitation halfway
  // through, nor when the room was reached through Discovery.
  return (
    <StickedButtons
      buttons={[
        { title: common.join(), ...joining },
        {
          title: common.reject(),
          action: isDiscovered || isJoining ? undefined : guestHandler(reject, true),
          style: CANCEL,
        },
      ]}
    />
  )
}

const CANCEL = "cancel" as const

type Refusal = { response?: { status?: number } }

const TopicButton = () => {
  const { room, topic, rights } = useChat()
  const roomId = room.id
  const isFollow = rights.footer === "follow"
  const followTopic = useFollowTopic()
  const restoreTopic = useRestoreTopic()
  const { id } = topic
  const [request, isRequesting] = useApiWithState<[], unknown>(() =>
    isFollow ? followTopic({ id }) : restoreTopic({ roomId, id }),
  )
  const bringBack = async () => {
    // Remembered before the request, because the viewer may move on while it runs; the chat opens
    // only if they are still here.
    const isStillHere = Navigation.rememberPlace()
    const [, failure] = await request()
    if (failure) failureAlert(failure)
    else if (isStillHere()) Navigation.navigate("RoomChat", { roomId, topicId: id })
  }
  const action = isFollow ? common.follow() : common.restore()
  const title = `${action} #${getTopicDisplayName(topic.name).toUpperCase()}`
  return <StickedButtons buttons={[{ title, action: bringBack, loading: isRequesting }]} />
}
