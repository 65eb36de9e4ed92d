import type { Chosen } from "./CandidateRow"

/**
 * The result of the screen. `users` contains the ids of users and all addresses of people without
 * an account; `recipients` contains only these addresses.
 */
export const describeChoice = (chosen: readonly Chosen[], props: Record<string, unknown>) => {
  const { customActionTitle: _, ...others } = props
  const users = unique(chosen.flatMap(({ userId, recipients = [] }) => userId ?? recipients))
  const recipients = unique(
    chosen.flatMap(({ userId, recipients = [] }) => (userId ? [] : recipients)),
  )
  return {
    ...(users.length && { users }),
    ...(recipients.length && !props.isDirect && { recipients }),
    props: others,
  }
}

const unique = (values: readonly string[]): string[] => [...new Set(values)]
