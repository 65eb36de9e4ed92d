/*
 * Shows a user tile labelled with `name` and reports a press in the same form as the row does,
 * with "" as `actualizedName` if the name is missing.
 */
import { memo } from "react"
import { UserTile } from "../rows/users/UserTile"
import type { MemberRowProps } from "./MemberRow"

/** A member in a horizontal list. */
export const MemberTile = memo(({ id, name, avatar, onPressItem }: MemberTileProps) => (
  <UserTile
    id={id}
    avatar={avatar}
    visibleAs={name}
    onPressItem={() => onPressItem?.({ id, name, actualizedName: name ?? "" })}
  />
))

export type MemberTileProps = Pick<MemberRowProps, "id" | "name" | "avatar" | "onPressItem">
