/*
 * Mounts the real `TopBar` over a stored chat and binds navigation to a recorder, so that a test
 * can see where a press would lead. Most moves are merely reported to `onMove` and the screen
 * stays. `setParams` is different: its changes go into local state, which feeds the topic and the
 * search flag back to the chat.
 */
import { useEffect, useRef, useState } from "react"
import { AlertHost } from "@/platform/dialogs"
import { type AnyParameters, bindNavigation } from "@/platform/navigation"
import { Screen } from "@/ui"
import { StoredChat } from "../testChat"
import { TopBar, type TopBarProps } from "."

/** For browser tests: the top bar over an empty chat. It follows the parameters of the route. */
export const Top = ({ roomId, topicId, onMove, ...rest }: TopProps) => {
  const [params, setParams] = useState<AnyParameters>({ roomId, topicId })
  // Navigation is bound once, on mount. This ref is refreshed on each render, so those first
  // closures still reach the current parameters and callback.
  const latest = useRef({ params, onMove })
  latest.current = { params, onMove }
  useEffect(() => {
    const report = (kind: string) => (route?: unknown, parameters?: object) =>
      latest.current.onMove?.(kind, route, parameters)
    bindNavigation({
      navigate: report("navigate"),
      push: report("push"),
      replace: report("replace"),
      reset: report("reset"),
      suspend: report("suspend"),
      resume: () => false,
      back: report("back"),
      pop: report("pop"),
      popToTop: report("popToTop"),
      close: report("close"),
      isClosing: () => false,
      skipRoutesInTheMiddle: report("skipRoutesInTheMiddle"),
      // Changes are merged, so setting `messageUuid` alone keeps `roomId` and `topicId`.
      setParams: (changes) => setParams((before) => ({ ...before, ...changes })),
      getRoutes: () => [{ routeName: "RoomChat", params: latest.current.params }],
    })
  }, [])
  const isLeavingRoom = useRef(false)
  // The test id carries `messageUuid`, so a test can wait for "message 7" after a press.
  return (
    <Screen testID={`message ${params.messageUuid ?? ""}`}>
      <StoredChat
        roomId={roomId}
        topicId={String(params.topicId)}
        isSearching={Boolean(params.isSearching)}
      >
        <TopBar
          isLeavingRoom={isLeavingRoom}
          messagesUuidsWithComments={[]}
          counterMultiSelect={0}
          onHideMultiSelect={() => {}}
          openPaymentDonate={() => {}}
          {...rest}
        />
      </StoredChat>
    </Screen>
  )
}

export const ChatTop = (props: TopProps) => (
  <>
    <Top {...props} />
    <AlertHost />
  </>
)

type TopProps = Partial<TopBarProps> & {
  roomId: string
  topicId: string
  /** Called for each navigation. */
  onMove?: (kind: string, route?: unknown, parameters?: object) => void
}
