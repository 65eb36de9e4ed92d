import { useEffect, useRef, useState } from "react"
import { Provider } from "react-redux"
import { store, useGetRoom, useGetTopic, useGetViewer } from "@/data/hooks"
import { AlertHost } from "@/platform/dialogs"
import { type AnyParameters, bindNavigation } from "@/platform/navigation"
import { Screen } from "@/ui"
import { TopBar, type TopBarProps } from "."

/** For browser tests: the top of a room over an empty chat, which follows the route's parameters. */
export const Top = ({ roomId, topicId, onMove, ...rest }: TopProps) => {
  const [params, setParams] = useState<AnyParameters>({ roomId, topicId })
  const latest = useRef({ params, onMove })
  latest.current = { params, onMove }
  useEffect(() => {
    const tell = (kind: string) => (route?: unknown, parameters?: object) =>
      latest.current.onMove?.(kind, route, parameters)
    bindNavigation({
      navigate: tell("navigate"),
      push: tell("push"),
      replace: tell("replace"),
      reset: tell("reset"),
      back: tell("back"),
      pop: tell("pop"),
      popToTop: tell("popToTop"),
      skipRoutesInTheMiddle: tell("skipRoutesInTheMiddle"),
      setParams: (changes) => setParams((before) => ({ ...before, ...changes })),
      getCurrentRoute: () => ({ routeName: "RoomChat", params: latest.current.params }),
    })
  }, [])
  const id = String(params.topicId)
  const { data: room } = useGetRoom({ id: roomId })
  const { data: topic } = useGetTopic({ id })
  const { data: viewer } = useGetViewer()
  const isLeavingRoom = useRef(false)
  if (!room || !viewer) return null
  return (
    <Screen testID={`message ${params.messageUuid ?? ""}`}>
      <TopBar
        {...{ room, viewer, isLeavingRoom }}
        topic={topic ?? { id }}
        isPeeked={room.isPeeked}
        isChannel={room.type === "CHANNEL"}
        isCreatorOrAdmin={room.admins.includes(viewer.id)}
        isCommentsAvailable={room.commentsOn}
        isSearching={Boolean(params.isSearching)}
        messagesUuidsWithComments={[]}
        counterMultiSelect={0}
        onHideMultiSelect={() => {}}
        openPaymentDonate={() => {}}
        {...rest}
      />
    </Screen>
  )
}

export const ChatTop = (props: TopProps) => (
  <Provider store={store}>
    <Top {...props} />
    <AlertHost />
  </Provider>
)

type TopProps = Partial<Omit<TopBarProps, "room" | "topic">> & {
  roomId: string
  topicId: string
  /** Hears of each move to another screen. */
  onMove?: (kind: string, route?: unknown, parameters?: object) => void
}
