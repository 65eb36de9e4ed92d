import type { FrameHead, HttpClient, Invitation, SocketFrame, User } from "@/data/protocol"
import { ANDROID_CHANNEL_TYPES } from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import { isUnreachable } from "@/platform/http"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"
import type { ReaderPair } from "../ReaderPair"
import { storeReply } from "../storeReply"
import { StoredBefore } from "../synchronisation/StoredBefore"
import { describeInvitation } from "./describeInvitation"
import { type ReceivedInvitation, updateInvitationFromEvent } from "./updateInvitationFromEvent"

/** The viewer's invitations to rooms and topics that are still unanswered. */
export class InvitationsMethods {
  getInvitation(this: Api, { id }: { id?: string | null }): ReaderPair<Invitation> {
    return id ? [this.db.getById("Invitation", id)] : []
  }

  getInvitations(this: Api): ReaderPair<Results<Invitation>> {
    return [this.db.getCollection("Invitation")]
  }

  syncInvitations(this: Api): ReturnType<HttpClient["getInvitations"]> {
    const { db } = this
    const before = new StoredBefore(db, "Invitation")
    return storeReply(this.http.getInvitations(), ({ data: invitations = [] }) =>
      db.safeBulkSave(() => {
        const current = invitations.flatMap((one) => before.selectCurrent(one) ?? [])
        // Keep the records of the other invitations: screens that are covered still use them.
        db.deleteObject(before.selectMissing(new Set(invitations.map(({ id }) => id))))
        db.saveHandler("Invitation", current)
      }),
    )
  }

  /**
   * Declines the invitation with the id, or the first one to the room. The room is deleted from
   * this device in any case, the invitation only once the service has accepted or refused.
   */
  async declineInvitation(
    this: Api,
    { roomId, id }: { roomId: string; id?: string },
  ): Promise<void> {
    if (!roomId) throw new Error("Api::declineInvitation - roomId is required")
    const { db } = this
    const invitations = db.getCollection("Invitation").filtered("roomId == $0", roomId)
    const declined = id ?? invitations.at(0)?.id
    try {
      if (!declined) return
      await this.http.declineInvitation(declined).catch((failure) => {
        // The service refuses if the invitation has ended, for example because the room was closed.
        if (isUnreachable(failure)) throw failure
      })
      db.deleteObject(invitations)
    } finally {
      this.removeRoom({ id: roomId }).catch(reporting("delete a room after declining it"))
    }
  }

  updateInvitationFromEvent(
    this: Api,
    invitation: ReceivedInvitation,
    frame: FrameHead,
  ): Promise<void> {
    return updateInvitationFromEvent(this, invitation, frame)
  }

  showInvitationNotification(
    this: Api,
    notice: { invitation: Invitation; creator: User; payload: SocketFrame },
  ): void {
    const { invitation, creator, payload } = notice
    Notificator.create({
      ...describeInvitation(invitation, creator.visibleAs),
      icon: invitation.image ?? undefined,
      channel: ANDROID_CHANNEL_TYPES.invitation,
      data: payload,
    })
  }
}
