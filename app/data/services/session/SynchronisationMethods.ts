export class SynchronisationMethods {}
