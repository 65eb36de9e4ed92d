export { icons } from "./icons"
