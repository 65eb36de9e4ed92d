export { SwitchAccountPopup } from "./accounts"
export { Settings } from "./Settings"
