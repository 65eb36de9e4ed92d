/*
 * Edits a postal address and reports it to the parent after each change. `useForm` holds all
 * values, and an effect passes them on, leaving out the state when the country isn't "US". The
 * country also decides whether the state can be chosen and which keyboard the zip code gets. The
 * local functions `field` and `choice` connect text inputs and selections to the same form values.
 */
import { View } from "react-native"
import { AddressServerJSONSchema } from "@/data/protocol"
import { allCountriesList, statesUSAList } from "@/foundation"
import { getCountry } from "@/platform/locale"
import { Input, type InputProps, Labelled, Select, type SelectProps } from "../../components"
import { useUpdateEffect } from "../../hooks"
import { type StyleBlocks, useStyles } from "../../theme"
import { useForm } from "../useForm"
import { texts } from "./texts"

/** A form for a postal address. Other fields of `address`, such as its id, are kept. */
export const AddressForm = ({ address: initial, onSetValue }: AddressFormProps) => {
  const [styles] = useStyles([blocks])
  // The default country applies only if there is no address at all. An address without a country
  // stays without one, and then counts as being outside the United States.
  const form = useForm<AddressFormValue, unknown>(
    AddressServerJSONSchema,
    initial ?? { country: getCountry() ?? "US" },
  )
  const hasErrors = Object.keys(form.errors).length > 0
  const isInUSA = form.values.country === "US"
  // Skips the first rendering, so the parent isn't told about the values it has just passed in.
  useUpdateEffect(() => {
    // Removes the state from the reported copy only. After "US" with "AL", a change to "DE"
    // reports no state, and a change back to "US" reports "AL" again.
    const { state, ...abroad } = form.values
    onSetValue(isInUSA ? form.values : abroad)
  }, [form.values])
  // A function that returns an element, not a component. A component defined here would be a new
  // type at each rendering, so React would mount the input again and it would lose the focus while
  // the user types. `rest` comes last and can override the defaults, such as the maximum length.
  const field = (key: Key, title: string, rest?: InputProps) => (
    <Input
      accessibilityLabel={title}
      {...form.field(key)}
      maxLength={50}
      selectTextOnFocus
      {...rest}
    />
  )
  // Like `field`, but for values picked from a list. It passes `change` an object with just the
  // one key.
  const choice = (key: Key, title: string, items: SelectProps<string>["items"]) => (
    <Select
      accessibilityLabel={title}
      items={items}
      value={form.values[key]}
      onChange={(value) => form.change({ [key]: value })}
      containerStyle={blocks.choice}
      inputStyle={blocks.chosen}
    />
  )
  return (
    <View style={styles.form}>
      <Labelled title={texts.countryLabel()}>
        {choice("country", texts.countryLabel(), allCountriesList())}
      </Labelled>
      <View style={[styles.row, hasErrors && styles.rowWithErrors]}>
        <Labelled title={texts.houseNumberLabel()} style={styles.part}>
          {field("houseNumber", texts.houseNumberLabel())}
        </Labelled>
        <Labelled title={texts.streetNameLabel()} style={styles.largePart}>
          {field("streetName", texts.streetNameLabel())}
        </Labelled>
      </View>
      <Labelled title={texts.apartmentNumberLabel()}>
        {field("apartmentNumber", texts.apartmentNumberLabel())}
      </Labelled>
      <Labelled title={texts.townNameLabel()}>{field("cityName", texts.townNameLabel())}</Labelled>
      <View style={[styles.row, hasErrors && styles.rowWithErrors]}>
        {isInUSA && (
          <Labelled title={texts.stateNameLabel()} style={styles.largePart}>
            {choice("state", texts.stateNameLabel(), statesUSAList())}
          </Labelled>
        )}
        <Labelled title={texts.zipCodeLabel()} style={styles.part}>
          {field("zipCode", texts.zipCodeLabel(), {
            autoComplete: "postal-code",
            // Zip codes of other countries can contain letters.
            keyboardType: isInUSA ? "number-pad" : "default",
          })}
        </Labelled>
      </View>
    </View>
  )
}

export type AddressFormProps = {
  /** The initial value. Later changes are ignored. */
  address?: AddressFormValue
  /** Called after each change. Only addresses in the United States have a state. */
  onSetValue: (address: AddressFormValue) => void
}

/**
 * Every part is optional, so the parent can receive incomplete addresses. `id` and `isMain` have
 * no input and travel along in the form's values.
 */
export type AddressFormValue = { [key in Key]?: string } & { id?: string; isMain?: boolean }

/**
 * The parts that the user can edit; `field` and `choice` accept no others.
 */
type Key =
  "country" | "houseNumber" | "streetName" | "apartmentNumber" | "cityName" | "state" | "zipCode"

/**
 * `part` and `largePart` share a row 1 to 2. In a row 316 wide, the gap takes 16, the house number
 * 100 and the street 200. Without the state, the zip code fills its row alone.
 */
const blocks = {
  form: { gap: 16 },
  // Aligns the fields even if one of their titles needs two lines.
  row: { flexDirection: "row", alignItems: "flex-end", gap: 16 },
  // An error below one field must not move the other one down.
  rowWithErrors: { alignItems: "flex-start" },
  part: { flex: 1 },
  largePart: { flex: 2 },
  choice: { borderBottomWidth: 1, borderBottomColor: "$neutralLighterColor" },
  chosen: { fontSize: "$largeFontSize" },
} satisfies StyleBlocks
