import { useEffect, useState } from "react"
import { useApi, useCreation, useGetBlockedUsers, useGetUser, useGetViewer } from "@/data/hooks"
import { AppointmentPriceJSONSchema } from "@/data/protocol"
import {
  appointmentAmountAlert,
  getCurrencySign,
  SharedStorage,
  STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT,
  sleep,
} from "@/foundation"
import { reporting } from "@/platform/analytics"
import {
  Navigation,
  type Routes,
  useCloseScreen,
  useNavigation,
  useRouteParameters,
  useScreenFocus,
} from "@/platform/navigation"
import { FieldError, type Form, FormScreen, useForm } from "@/ui"
import { useAsync, useUpdateEffect } from "@/ui/hooks"
import { AppointmentForm } from "./AppointmentForm"
import { AppointmentMembers } from "./AppointmentMembers"
import {
  type AppointmentFormValues,
  appointmentSchema,
  createValues,
  toAppointment,
} from "./appointmentValues"
import { texts } from "./texts"
import { nameOf, usePatient } from "./usePatient"

/** The screen with which the user offers an appointment or a series of appointments. */
export const AppointmentFormContainer = () => {
  const parameters = useRouteParameters("AppointmentCreate")
  const { doctorId, topicId, startDay, allowedToEditPatient } = parameters
  const { data: viewer } = useGetViewer(false)
  const { data: doctor } = useGetUser({ id: doctorId ?? viewer?.id })
  const patient = usePatient(parameters)
  const { data: blockedUsers = [] } = useGetBlockedUsers()
  const createAppointment = useApi("createAppointment")
  const findCreatedAppointment = useApi("findCreatedAppointment")
  const deleteAppointment = useApi("deleteAppointment")
  const offer = useCreation({
    create: async (appointment: Parameters<typeof createAppointment>[0]) =>
      (await createAppointment(appointment)).data?.[0],
    find: ([earlier], since) => findCreatedAppointment(earlier, since),
    remove: ({ id }) => deleteAppointment({ id, deleteAll: true }),
  })
  const { isFocused } = useScreenFocus()
  const close = useCloseScreen()
  const navigation = useNavigation()
  const [initialValues] = useState(() => createValues(startDay))
  const form = useForm(appointmentSchema, initialValues)
  useKeptValues(form)
  const { price, currency, details, start, end } = form.values
  const isFree = !price
  // The user can turn the reminder off while submitting.
  const [reminder] = useAsync(readReminder, [form.submitting])

  const invite: Routes["MembersAdd"]["handler"] = (_, [person]) =>
    navigation?.setParams({
      patientId: person?.userId,
      patientContactId: person?.userId ? undefined : person?.id,
      allowedToEditPatient: true,
    })
  const choosePatient = () =>
    Navigation.navigate("MembersAdd", {
      multiple: false,
      excludeUsers: blockedUsers.map(({ id }) => id),
      props: { customScreenTitle: texts.choosePatient() },
      handler: invite,
    })

  const create = async () => {
    if (!doctor || !patient) return
    if (!isFree && !AppointmentPriceJSONSchema.isValidSync(price))
      throw new FieldError("price", texts.amountMinError({ currency: getCurrencySign(currency) }))
    const created = await offer({
      ...toAppointment(form.values),
      ownerId: doctor.id,
      topicId,
      title: texts.appointmentTitle({ userName: nameOf(doctor) }),
      invites: [patient.invite],
    })
    await sleep(SPINNER_TIME)
    // The user may have left the screen during the request.
    const isHere = isFocused()
    close()
    if (!created || !isHere) return
    await Navigation.navigate("RoomChat", {
      roomId: created.roomId,
      topicId: topicId ?? created.topicId,
      // The chat offers to send them an invitation.
      recipients: patient.phone ? [patient.phone] : undefined,
    })
  }
  return (
    <FormScreen
      form={form}
      title={texts.title()}
      submitTitle={texts.submitButton()}
      disabled={!reminder || !doctor || !patient || !details.trim() || end <= start}
      confirmation={!isFree || reminder?.isOff ? undefined : appointmentAmountAlert}
      onSubmit={create}
      testID="appointment"
    >
      <AppointmentMembers
        doctor={doctor}
        patient={patient}
        onPatientPress={!patient || allowedToEditPatient ? choosePatient : undefined}
      />
      <AppointmentForm form={form} />
    </FormScreen>
  )
}

/** Keeps the values in the parameters of the route, which a reload of the page restores. */
const useKeptValues = ({ values, change }: Form<AppointmentFormValues>): void => {
  const { values: kept } = useRouteParameters("AppointmentCreate")
  const navigation = useNavigation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the screen opens
  useEffect(() => {
    if (kept) change({ ...kept, day: new Date(kept.day), lastDay: new Date(kept.lastDay) })
  }, [])
  useUpdateEffect(() => navigation?.setParams({ values }), [values])
}

/** In ms. A spinner that disappears at once would flicker. */
const SPINNER_TIME = 500

/**
 * Reads whether the user still wants to be reminded that an appointment can have a price. Read in
 * advance, so that the alert appears before the button can be pressed again.
 */
const readReminder = async () => {
  const isOff = await SharedStorage.getItem(STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT).catch(
    reporting("read whether an alert was turned off"),
  )
  return { isOff: Boolean(isOff) }
}
