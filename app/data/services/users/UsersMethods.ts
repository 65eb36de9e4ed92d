export class UsersMethods {}
