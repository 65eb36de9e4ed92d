export class LinksMethods {}
