export { MenuPopup, type MenuPopupAction, type MenuPopupProps } from "./MenuPopup"
export { MenuPopupItem, type MenuPopupItemProps } from "./MenuPopupItem"
