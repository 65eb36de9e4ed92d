export { LogoutAccountPopup } from "./LogoutAccountPopup"
export { logOut } from "./logOut"
export { SwitchAccountPopup } from "./SwitchAccountPopup"
