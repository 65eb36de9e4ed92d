import type { HttpClient, Invitation, SocketFrame, User } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** The viewer's invitations to rooms and topics that are still unanswered. */
export class InvitationsMethods {
  getInvitation(this: Api, _invitation: { id?: string | null }): ReaderPair<Invitation> {
    throw new Error("not built")
  }

  getInvitations(this: Api): ReaderPair<Results<Invitation>> {
    throw new Error("not built")
  }

  syncInvitations(this: Api): ReturnType<HttpClient["getInvitations"]> {
    throw new Error("not built")
  }

  /** Without an id: the first invitation to the room. */
  declineInvitation(this: Api, _invitation: { roomId: string; id?: string }): Promise<void> {
    throw new Error("not built")
  }

  updateInvitationFromEvent(
    this: Api,
    _data: unknown,
    _frame: Omit<SocketFrame, "data">,
  ): Promise<void> {
    throw new Error("not built")
  }

  showInvitationNotification(
    this: Api,
    _notice: { invitation: Invitation; creator: User; payload: SocketFrame },
  ): void {
    throw new Error("not built")
  }
}
