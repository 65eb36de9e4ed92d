export { Socket, type SocketOptions } from "./Socket"
