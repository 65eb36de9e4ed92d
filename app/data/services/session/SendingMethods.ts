export class SendingMethods {}
