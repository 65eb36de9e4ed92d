import { useEffect, useRef, useState } from "react"
import { ScrollView } from "react-native"
import { common, SCALE } from "@/foundation"
import { Icon } from "../../icons"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Input } from "../Input"
import { InputMultiSearchItem, type InputMultiSearchItemProps } from "./InputMultiSearchItem"

/**
 * A search field after the chips of the selected items. All are in one line, so that the list below
 * never moves while the user selects items.
 */
export const InputMultiSearch = ({
  data,
  onChange,
  onItemPress,
  size = "middle",
  placeholder = common.search(),
  containerStyle,
}: InputMultiSearchProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  const [text, setText] = useState("")
  const { avatarSize, fontSize } = SIZES[size]
  const scroll = useRef<ScrollView>(null)
  const width = useRef(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: not when an item gets a new name
  useEffect(() => setText(""), [data.map(({ id }) => id).join()])
  // biome-ignore lint/correctness/useExhaustiveDependencies: report only changes of the text
  useEffect(() => onChange?.(text), [text])

  const isEmpty = data.length === 0
  return (
    <ScrollView
      ref={scroll}
      horizontal
      // Keeps the field visible after a new chip, but stays in place when the user removes one.
      onContentSizeChange={(next) => {
        if (next > width.current) scroll.current?.scrollToEnd({ animated: false })
        width.current = next
      }}
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.containerStyle}
      contentContainerStyle={styles.content}
    >
      {data.map((item) => (
        <InputMultiSearchItem
          key={item.id}
          avatarSize={avatarSize}
          {...item}
          onPress={() => onItemPress?.({ id: item.id })}
        />
      ))}
      <Input
        search
        accessibilityLabel={placeholder}
        value={text}
        onChangeText={setText}
        placeholder={isEmpty ? placeholder : undefined}
        leftIcon={isEmpty && <Icon name="loupe-bold" size={16} color="$neutralColor" />}
        containerStyle={[blocks.field, { marginVertical: (avatarSize * SCALE - FIELD_HEIGHT) / 2 }]}
        inputContainerStyle={blocks.line}
        inputStyle={{ fontSize }}
      />
    </ScrollView>
  )
}

export type InputMultiSearchProps = {
  /** The selected items. */
  data: readonly ({ id: string } & Omit<InputMultiSearchItemProps, "onPress">)[]
  onChange?: (text: string) => void
  onItemPress?: (item: { id: string }) => void
  size?: keyof typeof SIZES
  placeholder?: string
  containerStyle?: StyleOverride
}

const SIZES = {
  small: { avatarSize: 22, fontSize: 14 },
  middle: { avatarSize: 26, fontSize: 18 },
  large: { avatarSize: 30, fontSize: 22 },
}

/** The height of the touch area. A negative margin keeps the row as high as the chips. */
const FIELD_HEIGHT = 21 + 20 * SCALE

const MIN_HEIGHT = 24 + 20 * SCALE

const blocks = {
  containerStyle: {
    flexGrow: 0,
    minHeight: MIN_HEIGHT,
    backgroundColor: "$neutralLightestColor",
  },
  content: {
    flexGrow: 1,
    alignItems: "center",
    gap: 6,
    paddingVertical: 10,
    paddingHorizontal: 12,
  },
  // Wide enough for a phone number.
  field: { flexGrow: 1, width: 160 },
  line: { borderBottomWidth: 0 },
} satisfies StyleBlocks
