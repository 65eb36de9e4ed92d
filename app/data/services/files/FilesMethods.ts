export class FilesMethods {}
