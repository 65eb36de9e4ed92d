import { useApi, useMenuPopup } from "@/data/hooks"
import { controls, noop } from "@/foundation"
import { Icon, MenuPopup } from "@/ui"
import { askForSeries } from "./askForSeries"
import { messages } from "./messages"

/** A menu in which the owner of an appointment can delete it. */
export const AppointmentInviteMenu = ({
  appointmentId,
  chainId,
  isLastAppointment,
}: AppointmentInviteMenuProps) => {
  const menu = useMenuPopup()
  const deleteAppointment = useApi("deleteAppointment")
  const remove = (deleteAll: boolean) =>
    void deleteAppointment({ id: appointmentId, deleteAll }).catch(noop)
  const actions = [
    {
      title: messages.deleteAction(),
      leftIcon: { name: "trash" },
      onPress: () =>
        chainId && !isLastAppointment
          ? askForSeries(messages.removeTitle(), remove)
          : remove(false),
    },
  ] as const
  return (
    <>
      <Icon
        accessibilityLabel={controls.more()}
        color="$neutralColor"
        name="more-bold"
        onPress={menu.open}
      />
      <MenuPopup
        actions={actions}
        calcPosition={({ pageY = 0 }) => ({ top: pageY - 20, right: 18 })}
        close={menu.close}
        data={menu.data}
        isVisible={menu.isVisible}
        testID="appointment_menu_popup"
      />
    </>
  )
}

type AppointmentInviteMenuProps = {
  appointmentId: string
  chainId?: string | null
  /** Whether the series has no later appointments that could also be deleted. */
  isLastAppointment: boolean
}
