export class MonetizationMethods {}
