export class PaymentMethods {}
