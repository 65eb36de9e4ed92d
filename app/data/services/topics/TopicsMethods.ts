export class TopicsMethods {}
