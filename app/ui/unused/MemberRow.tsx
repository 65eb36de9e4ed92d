/*
 * Adapts the general user row to lists whose press handler wants the names as well as the id, by
 * wrapping `onPressItem`.
 */
import { memo } from "react"
import { UserRow, type UserRowProps } from "../rows/users/UserRow"

/** A member of a list that needs the names in `onPressItem`. */
export const MemberRow = memo(({ name, visibleAs, onPressItem, ...rest }: MemberRowProps) => {
  // `||` also skips empty strings: with `visibleAs` "" and `name` "Ann", the row gets "Ann".
  const actualizedName = visibleAs || name || ""
  return (
    <UserRow
      {...rest}
      visibleAs={actualizedName}
      onPressItem={({ id }) => onPressItem?.({ id, name, actualizedName })}
    />
  )
})

export type MemberRowProps = Pick<
  UserRowProps,
  | "id"
  | "visibleAs"
  | "avatar"
  | "lastSeen"
  | "description"
  | "avatarProps"
  | "containerStyle"
  | "titleStyle"
> & {
  name?: string | null
  onPressItem?: (member: PressedMember) => void
}

export type PressedMember = {
  id: string
  name?: string | null
  /** The displayed name. */
  actualizedName: string
}
