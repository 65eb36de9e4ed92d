export { useRoomEndings } from "./endings/useRoomEndings"
export { useChosenPeople } from "./invitations/useChosenPeople"
export { writeInvitation } from "./invitations/writeInvitation"
export { RenderedMenuPopupGroup, type RoomMenuProps } from "./menu/RenderedMenuPopupGroup"
