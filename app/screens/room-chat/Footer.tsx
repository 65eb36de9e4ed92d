import { useState } from "react"
import { useApi, useFollowTopic, useGuestHandler, useRestoreTopic } from "@/data/hooks"
import { common, failureAlert, getTopicDisplayName, noop } from "@/foundation"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { StickedButtons } from "@/ui"
import type { Footer as Kind } from "./rights"

/** What stands in the place of the composer: the way to become somebody who may write. */
export const Footer = ({ kind, ...rest }: FooterProps) => {
  if (kind === "join" || kind === "joinToComment") return <JoinButtons kind={kind} {...rest} />
  if (kind === "follow" || kind === "restore") return <TopicButton kind={kind} {...rest} />
  return null
}

export type FooterProps = {
  kind: Kind
  roomId: string
  topic: { id: string; name?: string }
  /** The viewer is leaving the room, which must not come back. */
  isLeavingRoom: { current: boolean }
}

const JoinButtons = ({ kind, roomId, isLeavingRoom }: FooterProps) => {
  const { guestHandler } = useGuestHandler()
  const [isJoining, setIsJoining] = useState(false)
  const isDiscovered = useRouteParameters("RoomChat").routeKey === "Discovery"
  const joinRoom = useApi("joinRoom")
  const declineInvitation = useApi("declineInvitation")

  const reject = async () => {
    isLeavingRoom.current = true
    await declineInvitation({ roomId }).catch(failureAlert)
  }
  const join = async () => {
    setIsJoining(true)
    try {
      await joinRoom({ id: roomId })
    } catch (failure) {
      // The room can't be joined any more.
      if ((failure as Refusal).response?.status === 400) await reject()
      else failureAlert(failure)
    } finally {
      setIsJoining(false)
    }
  }
  if (isJoining) return null
  if (kind === "joinToComment") {
    const button = { title: common.joinToComment(), action: guestHandler(join), style: CANCEL }
    return <StickedButtons buttons={[button]} />
  }
  return (
    <StickedButtons
      buttons={[
        { title: common.join(), action: guestHandler(join) },
        {
          title: common.reject(),
          action: isDiscovered ? undefined : guestHandler(reject, true),
          style: CANCEL,
        },
      ]}
    />
  )
}

const CANCEL = "cancel" as const

type Refusal = { response?: { status?: number } }

const TopicButton = ({ kind, roomId, topic }: FooterProps) => {
  const followTopic = useFollowTopic()
  const restoreTopic = useRestoreTopic()
  const { id } = topic
  const bringBack = () => {
    const request = kind === "follow" ? followTopic({ id }) : restoreTopic({ roomId, id })
    request.then(() => Navigation.navigate("RoomChat", { roomId, topicId: id })).catch(noop)
  }
  const action = kind === "follow" ? common.follow() : common.restore()
  const title = `${action} #${getTopicDisplayName(topic.name).toUpperCase()}`
  return <StickedButtons buttons={[{ title, action: bringBack }]} />
}
