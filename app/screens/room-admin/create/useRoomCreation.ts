import { useApi, useCreation } from "@/data/hooks"
import { EventTypes, failureAlert, isEmail, RoomType, sleep } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { Navigation, type Routes, useCloseScreen } from "@/platform/navigation"
import type { ChangeRoom, NewRoom } from "./useNewRoom"

export type CreateRoom = NonNullable<Routes["MembersAdd"]["handler"]>

/**
 * Returns the function that creates the room with the chosen people and opens its chat. If that
 * fails, the wizard starts again with everything that the user has entered.
 */
export const useRoomCreation = (room: NewRoom, change: ChangeRoom): CreateRoom => {
  const createRoom = useApi("createRoom")
  const findCreatedRoom = useApi("findCreatedRoom")
  const closeUnusedRoom = useApi("closeUnusedRoom")
  const closeWizard = useCloseScreen()
  const create = useCreation({
    create: async (request: RoomRequest) => (await createRoom(request)).data,
    // For a direct chat, the service answers the same request with the same room.
    find: async ([earlier], since) =>
      earlier.type === RoomType.DIRECT ? undefined : findCreatedRoom({ ...earlier, since }),
    // A change couldn't give the room another type, or remove people from it without a ban.
    remove: closeUnusedRoom,
  })

  return async ({ users = [], recipients }, [person]) => {
    // The user can't go back to the wizard meanwhile, where they could create the room again.
    await Navigation.navigate("AppLoading", { disableBackGesture: true })
    try {
      const creation = create(describeRequest(room, users, person?.visibleAs))
      const [{ id: roomId }] = await Promise.all([creation, sleep(LOADER_TIME)])
      Analytics.logEvent(EventTypes.ROOM_CREATION_COMPLETE)
      const isWaiting = await isLoaderShown()
      closeWizard()
      if (isWaiting) await Navigation.replace("RoomChat", { roomId, recipients })
    } catch (failure) {
      failureAlert(failure)
      change({ step: undefined })
      if (await isLoaderShown()) await Navigation.back()
    }
  }
}

/** In ms. A loader that disappears at once would flicker. */
const LOADER_TIME = 500

/**
 * The user may have opened another screen, for example with a notification. While the session is
 * interrupted, they see another loader.
 */
const isLoaderShown = () =>
  Navigation.isCurrentRoute(["AppLoading"], ({ disableBackGesture }) => Boolean(disableBackGesture))

type RoomRequest = ReturnType<typeof describeRequest>

const describeRequest = (room: NewRoom, users: string[], personName?: string | null) => {
  const { type, opened, isOfficial, image, selectedCategories = [] } = room
  const isDirect = type === RoomType.DIRECT
  // Direct chats can't be offered by e-mail.
  const contacts = isDirect ? users.filter((user) => !isEmail(user)).slice(0, 1) : users
  return {
    type,
    opened,
    isOfficial,
    image,
    contacts,
    name: isDirect ? (personName ?? contacts[0]) : room.name?.trim(),
    description: room.description?.trim(),
    categories: selectedCategories.map(({ id }) => id),
  }
}
