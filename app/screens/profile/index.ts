export { MemberProfileScreen } from "./MemberProfileScreen"
