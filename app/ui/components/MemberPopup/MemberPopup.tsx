import { Overlay } from "../Overlay"
import { WrapperMemberPopup, type WrapperMemberPopupProps } from "./WrapperMemberPopup"

/** Who somebody of a list is, and what can be done with them. */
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
  /** Nothing is drawn without them. */
  member?: WrapperMemberPopupProps["member"]
  visible?: boolean
}
