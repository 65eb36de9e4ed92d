/*
 * Shows a "more" icon that opens a popup with the delete action. A press on it first settles
 * whether the whole series is meant, then sends the deletion while the opener shows that it is
 * waiting.
 */
import { useApi } from "@/data/hooks"
import { controls, failureAlert } from "@/foundation"
import { showWaiting } from "@/platform/inputs"
import { Icon, MenuPopup } from "@/ui"
import { useMenuPopup } from "@/ui/hooks"
import { texts } from "./texts"
import { useSeriesQuestion } from "./useSeriesQuestion"

/** A menu in which the owner of an appointment can delete it. */
export const AppointmentInviteMenu = ({ appointmentId }: { appointmentId: string }) => {
  const menu = useMenuPopup()
  const askForSeries = useSeriesQuestion(appointmentId)
  const deleteAppointment = useApi("deleteAppointment")
  // The failure is caught before the promise reaches `showWaiting`, so a rejected request ends in
  // an alert and the waiting still comes to its end.
  const remove = (deleteAll: boolean) =>
    showWaiting(
      menu.data.opener,
      deleteAppointment({ id: appointmentId, deleteAll }).catch(failureAlert),
    )
  const actions = [
    {
      title: texts.deleteAction(),
      leftIcon: { name: "trash" },
      // Without later appointments, `remove` runs at once with false.
      onPress: () => askForSeries(texts.removeTitle(), remove),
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
