export { Content } from "./Content"
