import { Overlay } from "../Overlay"
import { WrapperMemberPopup, type WrapperMemberPopupProps } from "./WrapperMemberPopup"

/** A popup that shows a member of a list and the available actions. */
export const MemberPopup = ({ member, visible = false, onClose, ...rest }: MemberPopupProps) =>
  member && (
    <Overlay
      centered
      isVisible={visible}
      onClose={onClose}
      accessibilityLabel={member.visibleAs || undefined}
    >
      <WrapperMemberPopup {...rest} member={member} onClose={onClose} />
    </Overlay>
  )

export type MemberPopupProps = Omit<WrapperMemberPopupProps, "member"> & {
  /** Nothing is rendered without a member. */
  member?: WrapperMemberPopupProps["member"]
  visible?: boolean
}
