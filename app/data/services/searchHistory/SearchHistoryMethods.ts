export class SearchHistoryMethods {}
