/*
 * Holds the wording of the form as functions. Each entry is made by `text` from a key and an
 * English wording, and the string is only asked for when the entry is called, as `createValues`
 * does with `texts.detailsValue()`. The schema keeps to this as well: it hands over functions, so
 * that a message is looked up when the check fails and not when the module loads.
 */
import { text } from "@/foundation"

/**
 * The limits 50 and 25 are part of the wording, so they have to change together with the calls of
 * `quantityUpTo` in `appointmentSchema`. `{currency}` and `{userName}` are filled in later: the
 * browser test sees "$10" where the entry has `{currency}10`, so these names must stay as they
 * are. What appears on the screen can differ from the wording here: the same test finds "Customer"
 * and "Every 2 Weeks".
 */
export const texts = {
  title: text("appointment.appointment-add-screen.title", "Make Appointment"),
  submitButton: text("appointment.appointment-add-screen.submitButton", "Create"),
  memberDoctorTitle: text("appointment.appointment-add-screen.memberDoctorTitle", "Doctor"),
  memberPatientTitle: text("appointment.appointment-add-screen.memberPatientTitle", "Patient"),
  choosePatient: text("appointment.appointment-add-screen.choosePatient", "Choose Patient"),
  dateLabel: text("appointment.appointment-add-screen.dateLabel", "Date"),
  startTimeLabel: text("appointment.appointment-add-screen.startTimeLabel", "Starts"),
  endTimeLabel: text("appointment.appointment-add-screen.endTimeLabel", "Ends"),
  timeEntryError: text(
    "appointment.appointment-add-screen.timeEntryError",
    "The end time of the meeting cannot be earlier than the start",
  ),
  repeat: text("appointment.appointment-add-screen.repeat", "Repeat"),
  repeatOnce: text("appointment.appointment-add-screen.repeatOnce", "Don’t repeat"),
  repeatDay: text("appointment.appointment-add-screen.repeatDay", "Every Day"),
  repeatWeek: text("appointment.appointment-add-screen.repeatWeek", "Every Week"),
  repeatTwoWeek: text("appointment.appointment-add-screen.repeatTwoWeek", "Every 2 Week"),
  until: text("appointment.appointment-add-screen.until", "Until"),
  endDate: text("appointment.appointment-add-screen.endDate", "End Date"),
  meetingsCount: text("appointment.appointment-add-screen.meetingsCount", "Meetings count"),
  quantity: text("appointment.appointment-add-screen.quantity", "Number of meetings"),
  quantityLimitMinError: text(
    "appointment.appointment-add-screen.quantityLimitMinError",
    "Quantity can’t be less than 0 appointments.",
  ),
  quantityLimitMaxError: text(
    "appointment.appointment-add-screen.quantityLimitMaxError",
    "Quantity can’t be more than 50 appointments.",
  ),
  quantityForTwoWeekLimitMaxError: text(
    "appointment.appointment-add-screen.quantityForTwoWeekLimitMaxError",
    "Quantity can’t be more than 25 appointments.",
  ),
  detailsLabel: text("appointment.appointment-add-screen.detailsLabel", "Details"),
  detailsPlaceholder: text(
    "appointment.appointment-add-screen.detailsPlaceholder",
    "Meeting details",
  ),
  detailsValue: text(
    "appointment.appointment-add-screen.detailsValue",
    "Yulp will remind you 24h before Appointment.",
  ),
  amountLabel: text("appointment.appointment-add-screen.amountLabel", "Amount"),
  amountMinError: text(
    "appointment.appointment-add-screen.amountMinError",
    "Your price must be not less than {currency}10 or free",
  ),
  whoPaysFee: text("appointment.appointment-add-screen.whoPaysFee", "Who pays the fee"),
  patient: text("appointment.appointment-add-screen.patient", "Patient"),
  provider: text("appointment.appointment-add-screen.provider", "Provider"),
  approximateFee: text("appointment.appointment-add-screen.approximateFee", "Approximate Fee"),
  ccFee: text("appointment.appointment-add-screen.ccFee", "Credit Card Processing Fee"),
  yulpFee: text("appointment.appointment-add-screen.yulpFee", "Yulp Fee"),
  appointmentTitle: text(
    "appointment.appointment-add-screen.appointmentTitle",
    "Meeting with {userName}",
  ),
}
