export { useRoomEndings } from "./endings/useRoomEndings"
export { RenderedMenuPopupGroup, type RoomMenuProps } from "./menu/RenderedMenuPopupGroup"
export { useChosenPeople } from "./sharing/useChosenPeople"
export { writeInvitation } from "./sharing/writeInvitation"
