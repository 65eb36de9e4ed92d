import { useState } from "react"
import { View } from "react-native"
import { useSpecializations } from "@/data/hooks"
import { user } from "@/foundation"
import {
  Dropdown,
  InputWithLabel,
  type StyleBlocks,
  Text,
  TouchableHighlight,
  useStyles,
} from "@/ui"

/** A doctor's field of medicine. The user types a part of its name and picks from what matches. */
export const SpecializationPicker = ({ visible = true, onChange }: SpecializationPickerProps) => {
  const [styles] = useStyles([blocks])
  const specializations = useSpecializations()
  const [typed, setTyped] = useState<string>()
  if (!visible) return null

  const text = typed ?? specializations.find(({ id }) => id === DEFAULT_SPECIALIZATION)?.name ?? ""
  const findNamed = (name: string) =>
    specializations.find((one) => simplify(one.name) === simplify(name))
  const suggestions =
    typed === undefined || findNamed(typed)
      ? []
      : specializations.filter(({ name }) => simplify(name).includes(simplify(typed)))
  const enter = (next: string) => {
    setTyped(next)
    onChange(findNamed(next)?.id)
  }
  return (
    <View>
      <InputWithLabel
        title={user.specialization()}
        value={text}
        onChangeText={enter}
        autoFocus
        selectTextOnFocus
        autoComplete="off"
      />
      <Dropdown isVisible={suggestions.length > 0} isFixed direction="bottom">
        {suggestions.map(({ id, name }) => (
          <TouchableHighlight key={id} onPress={() => enter(name)} style={styles.suggestion}>
            <Text style={styles.name}>{name}</Text>
          </TouchableHighlight>
        ))}
      </Dropdown>
    </View>
  )
}

type SpecializationPickerProps = {
  /** It keeps the choice while it is hidden. */
  visible?: boolean
  /** Without an id while the text is no specialization. */
  onChange: (id: number | undefined) => void
}

/** General practice, which is chosen at first. */
export const DEFAULT_SPECIALIZATION = 42

const simplify = (name: string) => name.trim().toLowerCase()

const blocks = {
  suggestion: { justifyContent: "center", minHeight: 44, paddingHorizontal: 12 },
  name: { color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
