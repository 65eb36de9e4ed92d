export class MessagesMethods {}
