import type { WebSocket } from "ws"
import { fromStored } from "../http/exchange.ts"
import type { Account } from "../store/records.ts"
import type { Frame } from "./frame.ts"

export type Connection = {
  account: Account
  socket: WebSocket
  /** The origin that the client uses for this service. */
  origin: string
}

/** Open websockets by account. A user may be connected from several devices. */
export class Connections {
  private readonly byAccount = new Map<number, Set<Connection>>()

  add(connection: Connection): void {
    const own = this.byAccount.get(connection.account.id)
    if (own) own.add(connection)
    else this.byAccount.set(connection.account.id, new Set([connection]))
    connection.socket.once("close", () => this.remove(connection))
  }

  of(accountId: number): Connection[] {
    return [...(this.byAccount.get(accountId) ?? [])]
  }

  send({ socket, origin }: Connection, frame: Frame): void {
    if (socket.readyState === socket.OPEN) socket.send(fromStored(JSON.stringify(frame), origin))
  }

  /** Sends a frame to every connection of these accounts. `frameFor` builds it for each viewer. */
  tell(accountIds: Iterable<number>, frameFor: (viewer: Account, connection: Connection) => Frame) {
    for (const id of accountIds)
      for (const connection of this.of(id))
        this.send(connection, frameFor(connection.account, connection))
  }

  /** Terminates the connections without a closing frame, like a lost network. */
  drop(accountId: number): void {
    for (const { socket } of this.of(accountId)) socket.terminate()
  }

  private remove(connection: Connection) {
    const own = this.byAccount.get(connection.account.id)
    own?.delete(connection)
    if (own?.size === 0) this.byAccount.delete(connection.account.id)
  }
}
