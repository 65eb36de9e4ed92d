import { cloneElement, type ReactElement } from "react"
import { type Given, mapTexts, translate } from "@/foundation"
import type english from "@/i18n/catalogs/en.json"
import { Text } from "./Text"

/**
 * A translated text whose part between "<0>" and "</0>" is rendered as the content of
 * `components[0]`, and so on. It has no English default, so every catalog contains the id.
 */
export const TranslatedText = ({ id, values = {}, components }: TranslatedTextProps) => {
  const escapedValues = mapTexts(values, (written) => written.replaceAll("<", ESCAPED))
  // A repeated sequence of plain text, element number and element content.
  const parts = translate(id, undefined, escapedValues)
    .split(SPAN)
    .map((part) => part.replaceAll(ESCAPED, "<"))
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

export type TranslatedTextProps = {
  id: keyof typeof english
  values?: Given
  components: Record<number, ReactElement>
}

const SPAN = /<(\d)>(.*?)<\/\1>/s

/**
 * Replaces "<" in the values while the marks are parsed, so that user input can't contain marks.
 * This code point is never assigned to a character.
 */
const ESCAPED = "\uFDD0"
