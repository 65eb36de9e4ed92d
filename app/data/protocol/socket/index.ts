export { NetworkProgressClient } from "./NetworkProgressClient"
export { SocketClient } from "./SocketClient"
export type { SocketFrame } from "./SocketFrame"
