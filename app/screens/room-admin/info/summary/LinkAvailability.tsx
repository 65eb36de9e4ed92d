/*
 * Asks the service about a typed alias once typing has paused, and shows the result above a fixed
 * hint about the characters. Each change of the value drops the waiting timer and the running
 * request before a new round begins. The answer is stored together with the alias it belongs to,
 * and is shown just while that alias is still the typed one.
 */
import { useEffect, useState } from "react"
import { View } from "react-native"
import { useApi } from "@/data/hooks"
import { DYNAMIC_LINK_DOMAIN, noop } from "@/foundation"
import type { EditorProps } from "@/screens/edit"
import { type StyleBlocks, Text, TranslatedText, useStyles } from "@/ui"

/** Tells whether the typed end of the room's link is still free, and which characters it can have. */
export const LinkAvailability = ({
  value,
  error,
  initial,
  roomId,
  viewerLinkAlias,
}: LinkAvailabilityProps) => {
  const [styles] = useStyles([blocks])
  const checkRoomLinkAlias = useApi("checkRoomLinkAlias")
  const [answer, setAnswer] = useState<{ alias: string; isFree: boolean }>()
  // Invalid, empty and unchanged values aren't sent. If the current end is "plans", typing
  // "plans2" starts a check, and deleting the "2" hides the answer again.
  const isChecked = !error && value !== "" && value !== initial
  useEffect(() => {
    if (!isChecked) return
    let request: ReturnType<typeof checkRoomLinkAlias> | undefined
    const timer = setTimeout(() => {
      request = checkRoomLinkAlias({ roomId, linkAlias: value })
      // A failed request is ignored: no new answer is stored, and one for another alias stays
      // hidden by the comparison below.
      request.then(({ data }) => setAnswer({ alias: value, isFree: data }), noop)
    }, TYPING_PAUSE)
    // `request` is still undefined if the value changes within the pause; then clearing the timer
    // is enough.
    return () => {
      clearTimeout(timer)
      request?.cancel()
    }
  }, [isChecked, value, roomId, checkRoomLinkAlias])

  // Empty parts are left out, so a viewer without an alias gets "domain/plans" and not
  // "domain//plans".
  const link = [DYNAMIC_LINK_DOMAIN, viewerLinkAlias, value].filter(Boolean).join("/")
  const bold = <Text style={styles.bold} />
  return (
    <View style={styles.hint}>
      {isChecked && answer?.alias === value && (
        <View role="status">
          <TranslatedText
            id={answer.isFree ? "rooms.info.link.available" : "rooms.info.link.unavailable"}
            values={{ link }}
            components={{ 0: <Text style={styles.link} /> }}
          />
        </View>
      )}
      <TranslatedText id="rooms.info.link.description" components={{ 0: bold, 1: bold }} />
    </View>
  )
}

type LinkAvailabilityProps = Omit<EditorProps<string>, "onSetValue"> & {
  /** The current end of the room's link. */
  initial: string
  roomId: string
  viewerLinkAlias?: string | null
}

/** In milliseconds. */
const TYPING_PAUSE = 500

const blocks = {
  hint: { gap: 8 },
  link: { color: "$primaryColor" },
  bold: { fontWeight: "bold" },
} satisfies StyleBlocks
