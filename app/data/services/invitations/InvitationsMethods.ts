export class InvitationsMethods {}
