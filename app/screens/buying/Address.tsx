/*
 * Shows a form for the shipping address in a layer over the order. The entries live in `useForm`,
 * inside this component, so the parent must keep it mounted and switch `isOpen` instead of
 * removing it. "Save" submits the form, and `save` then passes the address on and closes the
 * layer; closing by the cross or by dismissing the layer leaves the parent's address as it was.
 */
import { useState } from "react"
import { View } from "react-native"
import type { ShippingAddress } from "@/data/protocol"
import { allCountriesList, common } from "@/foundation"
import { Layer } from "@/platform/dialogs"
import { dismissKeyboard, useUncoveredField } from "@/platform/keyboard"
import { useAskBeforeLeaving } from "@/platform/updates"
import {
  AnimatedView,
  InputWithLabel,
  type InputWithLabelProps,
  SelectWithLabel,
  SettingsScreen,
  StickedButtons,
  type StyleBlocks,
  Text,
  useForm,
  useStyles,
} from "@/ui"
import { addressSchema, createAddress, nameCountry } from "./shippingAddress"
import { texts } from "./texts"

/** Asks where to ship the product. Keeps the entered texts while it is closed. */
export const Address = ({ isOpen, onSave, onClose }: AddressProps) => {
  const [styles] = useStyles([blocks])
  useUncoveredField()
  const form = useForm(addressSchema, createAddress())
  // Errors only appear after "Save", because the first letter of each text would be one.
  const [isChecked, setChecked] = useState(false)
  // Applies from the first change on, also while the layer is closed, because the entries are
  // still held then.
  useAskBeforeLeaving(form.dirty)
  const { country } = form.values
  // The order of the spreads matters. `rest` comes last, so a field can replace the defaults: the
  // zip code sets `maxLength` to 10 and the phone number to 30 instead of 50. `errorMessage` comes
  // after `form.field`, so that `isChecked` decides. The country is excluded because it is chosen
  // from a list.
  const field = (name: Exclude<keyof ShippingAddress, "country">, rest: InputWithLabelProps) => (
    <InputWithLabel
      returnKeyType="next"
      maxLength={50}
      {...form.field(name)}
      errorMessage={isChecked ? form.errors[name] : undefined}
      {...rest}
    />
  )
  // Shared by all ways out, so that the keyboard never stays open over the order.
  const close = () => {
    dismissKeyboard()
    onClose()
  }
  // `nameCountry` is applied only to the copy that leaves; the form keeps its own value, which the
  // list of countries needs.
  const save = (address: ShippingAddress) => {
    onSave(nameCountry(address))
    close()
  }
  return (
    <Layer isOpen={isOpen} onDismiss={close} aria-label={texts.addAddress()}>
      <AnimatedView
        animation={isOpen ? "fadeInUpFocused" : "fadeOutDownBig"}
        duration={isOpen ? 300 : 150}
        style={blocks.screen}
      >
        <SettingsScreen
          title={texts.addAddress()}
          testID="shipping_address"
          backType="CROSS"
          onBack={close}
          footer={
            <StickedButtons
              buttons={[
                {
                  title: common.save(),
                  action: () => {
                    // Set before submitting and never reset, so the messages stay on for later
                    // corrections, also after closing and opening again.
                    setChecked(true)
                    form.submit(save)
                  },
                  testID: "save_address",
                },
              ]}
            />
          }
        >
          <View style={styles.fields}>
            {field("streetAddress", {
              title: texts.streetAddress(),
              autoComplete: "street-address",
              autoFocus: true,
            })}
            {field("apartment", { title: texts.apartment() })}
            {field("city", { title: texts.city() })}
            {field("state", { title: texts.state() })}
            {field("zipCode", {
              title: POSTAL_CODES.includes(country) ? common.postalCode() : common.zipCode(),
              autoComplete: "postal-code",
              maxLength: 10,
              // Zip codes of other countries can contain letters.
              keyboardType: country === "US" ? "number-pad" : "default",
            })}
            <View>
              <SelectWithLabel
                title={common.country()}
                items={allCountriesList()}
                value={country}
                onChange={(chosen) => form.change({ country: chosen })}
                selectContainer={blocks.country}
              />
              {form.errors.country && <Text style={styles.error}>{form.errors.country}</Text>}
            </View>
            {field("phone", {
              title: texts.phoneNumber(),
              autoComplete: "tel",
              // Leaves room for blanks and brackets.
              maxLength: 30,
              keyboardType: "phone-pad",
            })}
            {field("email", {
              title: texts.email(),
              autoComplete: "email",
              keyboardType: "email-address",
            })}
          </View>
        </SettingsScreen>
      </AnimatedView>
    </Layer>
  )
}

type AddressProps = {
  isOpen: boolean
  /**
   * Called right before `onClose`, so the parent shouldn't close the layer itself.
   */
  onSave: (address: ShippingAddress) => void
  onClose: () => void
}

/** The countries whose codes are called postal codes in English. */
const POSTAL_CODES = ["CA", "IE", "GB"]

/**
 * Values with a `$` are names that `useStyles` has to resolve. `screen` and `country` are taken
 * directly from `blocks`, so they may only contain plain values.
 */
const blocks = {
  // Screens have no background of their own, and the sheet with the order is below.
  screen: { flex: 1, backgroundColor: "#fff" },
  fields: { gap: 16, paddingVertical: 8, paddingHorizontal: 16 },
  country: { width: "100%" },
  error: { marginTop: 4, color: "$errorColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
