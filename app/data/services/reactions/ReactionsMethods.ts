export class ReactionsMethods {}
