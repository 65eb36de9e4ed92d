export { UpdateScreen } from "./UpdateScreen"
