export { PaidPostScreen } from "./PaidPostScreen"
