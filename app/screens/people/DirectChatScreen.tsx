import { useEffect, useRef } from "react"
import { useApi, useGetViewer, useGuestHandler } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { common, failureAlert, RoomType, UserState, user } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { LoadingScreen } from "@/ui"
import { texts } from "./texts"

/**
 * Opens the direct chat with a user. If there is none yet, only a press of a button creates it: any
 * web page can lead to this screen, and a new chat tells the other user who the viewer is.
 */
export const DirectChatScreen = () => {
  const { id, isChosen, disableBackToRooms } = useRouteParameters("DirectChat")
  const { isGuestViewer, logOut } = useGuestHandler()
  const viewer = useGetViewer(false).data
  const getUser = useApi("getUser")
  const getDirectRoom = useApi("getDirectRoom")
  const createRoom = useApi("createRoom")

  const findRoom = async (user: User | undefined): Promise<string | undefined> => {
    const isBlocked = user?.state === UserState.BLOCKED
    const known = isBlocked ? undefined : getDirectRoom({ userId: id })
    if (known || !isChosen) return known?.id
    const [name, image] = [user?.visibleAs, user?.avatar ?? ""]
    return (await createRoom({ type: RoomType.DIRECT, contacts: [id], name, image })).data.id
  }
  const open = async () => {
    if (isGuestViewer) return logOut()
    if (id === viewer?.id) return Navigation.replace("MemberProfile", { id })
    /** The user may have gone back or opened another screen meanwhile. */
    const isShown = () => Navigation.isCurrentRoute(["DirectChat"], (shown) => shown.id === id)
    try {
      const [stored, fetch] = getUser({ id })
      // A stored chat also opens without a network.
      await fetch?.().catch((failure: unknown) => {
        if (!stored) throw failure
      })
      const [user] = getUser({ id })
      const roomId = await findRoom(user)
      if (!(await isShown())) return
      if (roomId) return Navigation.replace("RoomChat", { roomId, disableBackToRooms })
      await Navigation.replace("MemberProfile", { id })
      if (user) ask(user)
    } catch (failure) {
      if (!(await isShown())) return
      failureAlert(failure)
      Navigation.back()
    }
  }
  const openedId = useRef<string>(undefined)
  useEffect(() => {
    if (openedId.current === id) return
    openedId.current = id
    open()
  })
  return <LoadingScreen testID="direct_screen" />
}

/** Shown above the profile of the user. */
const ask = ({ id, visibleAs: name, state }: User) => {
  const question = state === UserState.BLOCKED ? texts.askToUnblock : texts.askToChat
  showAlert({
    title: user.direct(),
    message: question({ name }),
    buttons: [
      { label: common.cancel(), role: "cancel" },
      {
        label: common.yes(),
        onPress: () => Navigation.navigate("DirectChat", { id, isChosen: true }),
      },
    ],
  })
}
