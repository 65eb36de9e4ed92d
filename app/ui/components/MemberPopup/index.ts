export { Action, type ActionProps } from "./Action"
export { MemberPopup, type MemberPopupProps } from "./MemberPopup"
export { personalActions } from "./personalActions"
export { type MemberPopupActions, WrapperMemberPopup } from "./WrapperMemberPopup"
