export { EmptyMessage } from "./EmptyMessage"
