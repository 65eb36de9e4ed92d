export class RoomsMethods {}
