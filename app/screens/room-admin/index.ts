export { closeGroup } from "./endings/closeGroup"
export { leaveGroup } from "./endings/leaveGroup"
export { RenderedMenuPopupGroup, type RoomMenuProps } from "./menu/RenderedMenuPopupGroup"
