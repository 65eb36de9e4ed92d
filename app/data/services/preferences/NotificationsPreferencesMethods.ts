export class NotificationsPreferencesMethods {}
