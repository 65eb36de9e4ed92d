export class VersionMethods {}
