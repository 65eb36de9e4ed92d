import { cloneElement, type ReactElement } from "react"
import { type Given, mapTexts, translate } from "@/foundation"
import { Text } from "./Text"

/**
 * A text whose parts between "<0>" and "</0>" are drawn as the content of the element 0, and so on.
 * It has no English default: its id is in the catalog of every language.
 */
export const TranslatedText = ({ id, values = {}, components }: Props) => {
  const held = mapTexts(values, (written) => written.replaceAll("<", HELD))
  // In turn: a text, the number of a span, its content.
  const parts = translate(id, undefined, held)
    .split(SPAN)
    .map((part) => part.replaceAll(HELD, "<"))
  return (
    <Text>
      {parts.map((part, index) => {
        if (index % 3 === 0) return part
        if (index % 3 === 1) return null
        const number = Number(parts[index - 1])
        const span = components[number]
        return span ? cloneElement(span, { key: number }, part) : part
      })}
    </Text>
  )
}

type Props = {
  id: string
  values?: Given
  components: Record<number, ReactElement>
}

const SPAN = /<(\d)>(.*?)<\/\1>/s

/** Stands for "<" in values while marks are looked for, so that nothing people wrote becomes one. */
const HELD = "\uFDD0"
