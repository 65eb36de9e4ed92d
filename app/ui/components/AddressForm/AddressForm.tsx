/*
 * Edits a postal address field by field and reports the whole address after each change. All
 * inputs go through one function, which stores the new address and passes it on. The country
 * decides about the state: outside the United States its field is hidden and it is left out of the
 * report, though the form still remembers it. Properties without a field, such as the id, pass
 * through unchanged.
 */
import { useState } from "react"
import { View } from "react-native"
import { countriesList, statesUSAList } from "@/foundation"
import { getCountry } from "@/platform/locale"
import { type StyleBlocks, useStyles } from "../../theme"
import { Input, type InputProps } from "../Input"
import { Labelled } from "../Labelled"
import { Select, type SelectProps } from "../Select"
import { messages } from "./messages"

/** A postal address. What else the given one holds stays in it. */
export const AddressForm = ({ address: given, onSetValue }: AddressFormProps) => {
  const [styles] = useStyles([blocks])
  // The fallback applies only if there is no address at all. A given address without a country
  // keeps none, and so shows no state field.
  const [address, setAddress] = useState<AddressFormValue>(
    () => given ?? { country: getCountry() ?? "US" },
  )
  const isInUSA = address.country === "US"
  // The state is dropped only from the report. After a switch from US with NY to CA, the caller
  // gets no state; after switching back to US, NY is shown and reported again.
  const change = (key: Key, value: string) => {
    // Used for the report too, because the address variable still holds the old values until the
    // next render.
    const next = { ...address, [key]: value }
    setAddress(next)
    const { state, ...abroad } = next
    onSetValue(next.country === "US" ? next : abroad)
  }
  // Called as a plain function, not used as a component: a component defined in here would be a
  // new type at each render, so the input would be mounted anew and lose the focus at every
  // letter. The rest comes last so that a field can override the defaults, as the postal code does
  // with its keyboard.
  const field = (key: Key, title: string, rest?: InputProps) => (
    <Input
      accessibilityLabel={title}
      value={address[key] ?? ""}
      onChangeText={(text) => change(key, text)}
      maxLength={16}
      selectTextOnFocus
      inputContainerStyle={styles.line}
      {...rest}
    />
  )
  // Unlike a text field, it passes undefined on while nothing is chosen.
  const choice = (key: Key, title: string, items: SelectProps<string>["items"]) => (
    <Select
      accessibilityLabel={title}
      items={items}
      value={address[key]}
      onChange={(value) => change(key, value)}
      containerStyle={styles.choice}
      inputStyle={styles.chosen}
    />
  )
  return (
    <View style={styles.form}>
      <Labelled title={messages.countryLabel()}>
        {choice("country", messages.countryLabel(), countriesList())}
      </Labelled>
      <View style={styles.row}>
        <Labelled title={messages.houseNumberLabel()} style={styles.part}>
          {field("houseNumber", messages.houseNumberLabel())}
        </Labelled>
        <Labelled title={messages.streetNameLabel()} style={styles.largePart}>
          {field("streetName", messages.streetNameLabel())}
        </Labelled>
      </View>
      <Labelled title={messages.apartmentNumberLabel()}>
        {field("apartmentNumber", messages.apartmentNumberLabel())}
      </Labelled>
      <Labelled title={messages.townNameLabel()}>
        {field("cityName", messages.townNameLabel())}
      </Labelled>
      <View style={styles.row}>
        {isInUSA && (
          <Labelled title={messages.stateNameLabel()} style={styles.largePart}>
            {choice("state", messages.stateNameLabel(), statesUSAList())}
          </Labelled>
        )}
        <Labelled title={messages.zipCodeLabel()} style={styles.part}>
          {field("zipCode", messages.zipCodeLabel(), {
            autoComplete: "postal-code",
            // Elsewhere they may have letters.
            keyboardType: isInUSA ? "number-pad" : "default",
          })}
        </Labelled>
      </View>
    </View>
  )
}

export type AddressFormProps = {
  /** Where the form starts. Later changes of it don't count. */
  address?: AddressFormValue
  /** Told after each change. Only addresses in the United States have a state. */
  onSetValue: (address: AddressFormValue) => void
}

/**
 * Every part is optional, so callers must expect gaps. The id and the main flag are carried along
 * but can't be edited here.
 */
export type AddressFormValue = { [key in Key]?: string } & { id?: string; isMain?: boolean }

type Key =
  "country" | "houseNumber" | "streetName" | "apartmentNumber" | "cityName" | "state" | "zipCode"

/**
 * The two flex values split the width left by the gap: a third for the house number and two thirds
 * for the street. Without a state, the postal code fills its row.
 */
const blocks = {
  form: { gap: 16 },
  row: { flexDirection: "row", alignItems: "flex-end", gap: 16 },
  part: { flex: 1 },
  largePart: { flex: 2 },
  line: { borderBottomColor: "$primaryColor" },
  choice: { borderBottomWidth: 1, borderBottomColor: "$neutralLighterColor" },
  chosen: { fontSize: "$largeFontSize" },
} satisfies StyleBlocks
