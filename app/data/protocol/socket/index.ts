export { NetworkProgressClient } from "./NetworkProgressClient"
export { SocketClient } from "./SocketClient"
export type { FrameHead, SocketFrame } from "./SocketFrame"
