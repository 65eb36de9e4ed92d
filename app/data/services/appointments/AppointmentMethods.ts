export class AppointmentMethods {}
