import { createElement } from "react"
import type { StyleProp, TextStyle, ViewProps } from "react-native"
import { unstable_createElement } from "react-native-web"

export type PickerItem<Value> = { label: string; value: Value }

export type PickerProps<Value> = Omit<ViewProps, "children" | "style"> & {
  items: readonly PickerItem<Value>[]
  value?: Value
  onChange?: (value: Value) => void
  /** Shown while `value` isn't one of the items. It can't be chosen. */
  placeholder?: string
  disabled?: boolean
  style?: StyleProp<TextStyle>
}

/** The browser's native selection list. It has the focus while it is open. */
export const Picker = <Value>({
  items,
  value,
  onChange,
  placeholder = "",
  ...props
}: PickerProps<Value>) => {
  const chosen = items.findIndex((item) => item.value === value)
  const options = items.map(({ label }, index) =>
    createElement("option", { key: index, value: index }, label),
  )
  // Without this option the browser would show the first item as chosen.
  const none = createElement(
    "option",
    { key: "none", value: -1, disabled: true, hidden: true },
    placeholder,
  )
  return unstable_createElement("select", {
    ...props,
    value: chosen,
    onChange: ({ currentTarget }: { currentTarget: HTMLSelectElement }) => {
      const item = items[Number(currentTarget.value)]
      if (item) onChange?.(item.value)
    },
    children: chosen < 0 ? [none, ...options] : options,
  })
}
