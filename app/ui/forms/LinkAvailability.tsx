import { useEffect, useState } from "react"
import { View } from "react-native"
import { DYNAMIC_LINK_DOMAIN } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { Text, TranslatedText } from "../components"
import { useLatest } from "../hooks"
import { type StyleBlocks, useStyles } from "../theme"

/**
 * Tells whether the end that the user has typed for a link is still free, and which characters it
 * can have.
 */
export const LinkAvailability = ({
  value,
  error,
  initial,
  owner,
  texts,
  check,
}: LinkAvailabilityProps) => {
  const [styles] = useStyles([blocks])
  const latestCheck = useLatest(check)
  const [answer, setAnswer] = useState<{ alias: string; isFree: boolean }>()
  const isChecked = !error && value !== "" && value !== initial
  useEffect(() => {
    if (!isChecked) return
    let request: ReturnType<typeof check> | undefined
    const timer = setTimeout(() => {
      request = latestCheck.current(value)
      request
        .then(({ data }) => setAnswer({ alias: value, isFree: data }))
        .catch(ignoreUnreachable("check whether a link is free"))
    }, TYPING_PAUSE)
    return () => {
      clearTimeout(timer)
      request?.cancel()
    }
  }, [isChecked, value, latestCheck])

  const link = [DYNAMIC_LINK_DOMAIN, owner, value].filter(Boolean).join("/")
  const bold = <Text style={styles.bold} />
  return (
    <View style={styles.hint}>
      <View role="status">
        {isChecked && answer?.alias === value && (
          <TranslatedText
            id={`${texts}.${answer.isFree ? "available" : "unavailable"}`}
            values={{ link }}
            components={{ 0: <Text style={styles.link} /> }}
          />
        )}
      </View>
      <TranslatedText id={`${texts}.description`} components={{ 0: bold, 1: bold }} />
    </View>
  )
}

export type LinkAvailabilityProps = {
  /** The typed end of the link. */
  value: string
  /** Why `value` can't be used. */
  error: string | undefined
  /** The current end of the link. */
  initial: string
  /** The part of the link before `value`: the end of the profile link of the room's creator. */
  owner?: string | null
  /** The beginning of the ids of the texts. */
  texts: "rooms.info.link" | "member.profile.link"
  /** Asks the service whether this end is free. */
  check: (linkAlias: string) => Promise<{ data: boolean }> & { cancel: () => void }
}

/** In milliseconds. */
const TYPING_PAUSE = 500

const blocks = {
  hint: { gap: 8 },
  link: { color: "$primaryColor" },
  bold: { fontWeight: "bold" },
} satisfies StyleBlocks
