export { MemberListScreen } from "./list/MemberListScreen"
