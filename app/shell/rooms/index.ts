export { RoomsContainer } from "./RoomsContainer"
