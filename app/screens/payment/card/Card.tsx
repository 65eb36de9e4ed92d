/*
 * Collects the data of a new card and hands it to onPaymentProcess once it has passed all checks.
 * The text of the fields and the messages below them are kept here, while the rules for both are
 * pure functions in cardValues. Typing goes through `change`, which stores the new text and can
 * clear or set a message. The button is enabled by the quick test isComplete, and pressing it runs
 * the strict findErrors, which either leads to the first wrong field or lets the payment start.
 * The state outlives closing the panel, since only the panel's content depends on isOpen.
 */
import { useRef, useState } from "react"
import { ScrollView, type TextInput, View } from "react-native"
import { allCountriesList, common, PaymentType, SCALE } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { useAskBeforeLeaving } from "@/platform/updates"
import { Button, Checkbox, SelectWithLabel, type StyleBlocks, Text, useStyles } from "@/ui"
import { MethodPanel } from "../MethodPanel"
import type { CardProps } from "../types"
import { BrandIcon } from "./BrandIcon"
import {
  type CardErrors,
  type CardValues,
  changeExpiry,
  changeNumber,
  findErrors,
  getCodeLength,
  getZipTitle,
  isComplete,
  startCard,
  toPaymentParams,
} from "./cardValues"
import { InputWrapper, useIsSmallHeight } from "./InputWrapper"
import { texts } from "./texts"

/** The form for a new card. */
export const Card = ({
  isOpen,
  paymentType,
  payTitle,
  onBack,
  isBusy,
  onPaymentProcess,
}: CardProps) => {
  const [styles] = useStyles([blocks])
  const isSmall = useIsSmallHeight()
  // React calls startCard without arguments, and only for the first render, so the country comes
  // from the device, or is "US" if that is unknown.
  const [values, setValues] = useState(startCard)
  // A key that is absent or undefined means that the field shows no message.
  const [errors, setErrors] = useState<CardErrors>({})
  const [isSaved, setSaved] = useState(true)
  // The first, second, third and last key are also the keys of CardErrors, so that `pay` can go
  // from an error straight to its field. The name is never reported as wrong, and is here for the
  // return key.
  const fields = {
    card: useRef<TextInput>(null),
    date: useRef<TextInput>(null),
    cvv: useRef<TextInput>(null),
    name: useRef<TextInput>(null),
    zipCode: useRef<TextInput>(null),
  }

  // Both updates start from the current state, so two changes before the next render don't
  // overwrite each other. A message is cleared by passing its key with undefined. Keys that aren't
  // passed keep their message, so a change of the name or the country leaves all of them as they
  // are.
  const change = (changed: Partial<CardValues>, changedErrors: CardErrors = {}) => {
    setValues((current) => ({ ...current, ...changed }))
    setErrors((current) => ({ ...current, ...changedErrors }))
  }
  const changeCardNumber = (typed: string) => {
    const changed = changeNumber(typed)
    // There are too many digits for the brand, for example a 16th for American Express. Nothing is
    // stored, so the field keeps showing the previous number.
    if (!changed) return
    // Complains while typing only if no further digits could make the number valid. An unfinished
    // number passes, and its length and checksum are left to findErrors.
    const isPossible = changed.numberCheck.isPotentiallyValid
    change(changed, { card: isPossible ? undefined : texts.cardError() })
  }
  // Replaces all messages at once, so those of fields that have been corrected disappear.
  const pay = () => {
    const found = findErrors(values)
    setErrors(found)
    // Keys keep the order in which findErrors adds them: card, date, cvv, zipCode, which is also
    // the order on the screen. Valid fields have no key at all. If the date and the zip code are
    // wrong, this is "date".
    const [wrong] = Object.keys(found) as (keyof CardErrors)[]
    // The field may be scrolled out of view.
    if (wrong) return fields[wrong].current?.focus()
    onPaymentProcess({ paymentParams: toPaymentParams(values), savePaymentMethod: isSaved })
  }
  const { number, expiry, securityCode, name } = values
  // The country isn't counted, because it can be set before the user has done anything, and an
  // untouched form would then pass for a started one.
  useAskBeforeLeaving(Boolean(number || expiry || securityCode || name))

  const isAppointment = paymentType === PaymentType.AppointmentInvite
  // Undefined for a country without such a field, for example "DE". The field isn't drawn then,
  // and isComplete doesn't ask for it. A code typed before the country was changed stays in the
  // state, but toPaymentParams leaves it out.
  const zipTitle = getZipTitle(values)
  // The return key leads from the number to the date, the security code and the name. These steps
  // turn off blurOnSubmit, so that the keyboard stays open while the focus moves. During a payment
  // the fields are locked, and the button shows that it is loading instead of being disabled. It
  // is outside the scroll view, so it stays in view when the fields have to scroll.
  return (
    <MethodPanel
      isOpen={isOpen}
      title={texts.creditCard()}
      onBack={() => {
        // The focused field is about to slide out, and its keyboard would otherwise remain over
        // the list of methods.
        dismissKeyboard()
        onBack()
      }}
    >
      <ScrollView style={styles.fields} contentContainerStyle={styles.content}>
        <InputWrapper
          inputRef={fields.card}
          title={texts.cardNumber()}
          value={values.number}
          onChangeText={changeCardNumber}
          errorMessage={errors.card}
          inputStyle={blocks.number}
          keyboardType="numeric"
          autoComplete="cc-number"
          returnKeyType="next"
          blurOnSubmit={false}
          onSubmitEditing={() => fields.date.current?.focus()}
          disabled={isBusy}
          leftIcon={
            <BrandIcon
              brand={values.numberCheck?.card?.type}
              color={isAppointment ? "$primaryColor" : "$neutralColor"}
            />
          }
        />
        <View style={styles.row}>
          <View style={styles.half}>
            <InputWrapper
              inputRef={fields.date}
              title="MM/YY"
              value={values.expiry}
              onChangeText={(typed) =>
                change({ expiry: changeExpiry(typed, values.expiry) }, { date: undefined })
              }
              errorMessage={errors.date}
              keyboardType="numeric"
              autoComplete="cc-exp"
              returnKeyType="next"
              blurOnSubmit={false}
              onSubmitEditing={() => fields.cvv.current?.focus()}
              disabled={isBusy}
            />
          </View>
          <View style={styles.half}>
            <InputWrapper
              inputRef={fields.cvv}
              title="CVV"
              value={values.securityCode}
              onChangeText={(typed) => change({ securityCode: typed }, { cvv: undefined })}
              errorMessage={errors.cvv}
              maxLength={getCodeLength(values)}
              keyboardType="numeric"
              secureTextEntry
              autoComplete="cc-csc"
              returnKeyType="next"
              blurOnSubmit={false}
              onSubmitEditing={() => fields.name.current?.focus()}
              disabled={isBusy}
            />
          </View>
        </View>
        <InputWrapper
          inputRef={fields.name}
          title={common.name()}
          value={values.name}
          onChangeText={(typed) => change({ name: typed })}
          maxLength={32}
          autoComplete="cc-name"
          disabled={isBusy}
        />
        <View style={styles.row}>
          <SelectWithLabel
            title={common.country()}
            items={allCountriesList()}
            value={values.country}
            onChange={(country) => change({ country })}
            disabled={isBusy}
            selectContainer={[styles.half, styles.country, isSmall && styles.smallCountry]}
          />
          {zipTitle && (
            <View style={styles.half}>
              <InputWrapper
                inputRef={fields.zipCode}
                title={zipTitle}
                value={values.zipCode}
                onChangeText={(typed) => change({ zipCode: typed })}
                errorMessage={errors.zipCode}
                maxLength={10}
                // Postal codes of the other countries have letters.
                keyboardType={values.country === "US" ? "numeric" : "default"}
                autoCapitalize="characters"
                autoComplete="postal-code"
                disabled={isBusy}
              />
            </View>
          )}
        </View>
        <Checkbox
          isChecked={isSaved}
          onChange={setSaved}
          disabled={isBusy}
          containerStyle={blocks.save}
        >
          <Text style={isBusy && styles.busyText}>{texts.saveCode()}</Text>
        </Checkbox>
      </ScrollView>
      <Button
        color="primary"
        title={payTitle}
        loading={isBusy}
        disabled={!isBusy && !isComplete(values)}
        isGuarded
        onPress={pay}
        containerStyle={blocks.payArea}
        buttonStyle={[blocks.pay, isSmall && blocks.smallPay]}
      />
    </MethodPanel>
  )
}

/**
 * The entries for the number, the checkbox and the button are passed on as they are, the others go
 * through useStyles first. In the size of the number the smaller value wins: in a window 320 px
 * wide, 6.8vw allows at most 21.76 px.
 */
const blocks = {
  // Scrolls if there isn't enough space above the keyboard.
  fields: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 16, paddingBottom: 8 },
  // Limits the growth with the text size, so that the whole number is visible.
  number: { fontSize: `min(${15 * SCALE}px, 6.8vw)` },
  row: { flexDirection: "row", alignItems: "flex-start", gap: 16 },
  half: { flex: 1, minWidth: 0 },
  // The same space as above the text fields.
  country: { marginTop: 8 },
  smallCountry: { marginTop: 4 },
  save: { marginTop: 12 },
  busyText: { color: "$neutralColor" },
  payArea: { paddingHorizontal: 16, paddingVertical: 8 },
  pay: { height: 50 },
  smallPay: { height: 40 },
} satisfies StyleBlocks
