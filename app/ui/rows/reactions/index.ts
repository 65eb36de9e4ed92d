/*
 * Groups the reaction row under its list layout.
 */
import { ReactionRow } from "./ReactionRow"

export const ReactionsList = { VerticalListItem: ReactionRow } as const
