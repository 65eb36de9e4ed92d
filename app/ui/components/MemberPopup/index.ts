export { Action, type ActionProps } from "./Action"
export { MemberPopup, type MemberPopupProps } from "./MemberPopup"
export { type MemberPopupActions, WrapperMemberPopup } from "./WrapperMemberPopup"
