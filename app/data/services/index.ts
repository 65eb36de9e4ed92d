export { Api, type SessionEvents } from "./Api"
export type { ReaderPair } from "./ReaderPair"
export type { OutgoingMessage, SendingOptions } from "./session/SendingMethods"
export type { DestroyMode, SessionOptions } from "./session/SessionMethods"
