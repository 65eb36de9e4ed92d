export class ContactsMethods {}
