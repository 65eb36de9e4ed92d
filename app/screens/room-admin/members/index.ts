export { MembersAddScreen } from "./add/MembersAddScreen"
export { MemberListScreen } from "./list/MemberListScreen"
