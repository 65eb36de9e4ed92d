/*
 * Groups the invitation row under the list layout it suits.
 */
import { InvitationRow } from "./InvitationRow"

export const InvitationsList = { VerticalListItem: InvitationRow } as const
