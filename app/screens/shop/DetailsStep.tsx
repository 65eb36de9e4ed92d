/*
 * Draws the last page of the wizard from the values it is given and keeps no copy of them: an edit
 * goes out through change and comes back as new values. The errors are worked out again on each
 * render, and they decide both which messages appear and whether the product can be published. The
 * two refs serve to focus a field that a checkbox has just enabled or shown.
 */
import { useRef } from "react"
import { type TextInput, View } from "react-native"
import { MAX_PRODUCT_SHIPPING_DESCRIPTION_LENGTH, product, SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import {
  AnimatedView,
  Checkbox,
  CurrencySelect,
  DecimalInput,
  InputWithLabel,
  PriceInput,
  type StyleBlocks,
  Text,
  useStyles,
  WizardStep,
} from "@/ui"
import { FeeEstimate } from "./FeeEstimate"
import { findErrors, type ProductValues } from "./productValues"
import type { StepProps } from "./StepProps"
import { texts } from "./texts"

/** Asks for price, stock, shipping and tax, and publishes the product. */
export const DetailsStep = (props: DetailsStepProps) => {
  const { frame, values, changes, change, isNew, isCurrent, publish, isPublishing } = props
  const [styles] = useStyles([blocks])
  const quantityField = useRef<TextInput>(null)
  const taxField = useRef<TextInput>(null)
  const errors = findErrors(values)
  // Hides the error of a field that is empty and not among the changes. A quantity of "0" is a
  // non-empty text and counts as filled, while null doesn't. A hidden error still withholds
  // publishing, because the button looks at all errors.
  const errorOf = (name: keyof ProductValues) =>
    name in changes || values[name] ? errors[name] : undefined
  // Null means no limit, whereas an empty text is a field that the user has emptied. The field
  // therefore shows "0" for null but stays empty for "".
  const isUnlimited = values.quantity === null
  // Publishing is held back in two ways: an error takes the action from the button, while a
  // running request or values that aren't current yet show it as loading. The quantity loses
  // everything but digits as it is typed, so "1.5" becomes "15".
  return (
    <WizardStep
      {...frame}
      buttons={[
        {
          title: texts.cancel(),
          style: "cancel",
          action: isPublishing ? undefined : Navigation.back,
        },
        {
          title: texts.publish(),
          action: Object.keys(errors).length ? undefined : publish,
          loading: isPublishing || !isCurrent,
          testID: "publish_button",
        },
      ]}
    >
      <View style={styles.fields}>
        <View style={styles.line}>
          <PriceInput
            title={product.price()}
            currency={values.currency}
            autoFocus={isNew}
            value={values.price}
            onChangeText={(price) => change({ price })}
            errorMessage={errorOf("price")}
            containerStyle={blocks.growing}
          />
          <CurrencySelect
            type="background"
            backgroundContainerStyle={blocks.currency}
            value={values.currency}
            onChange={(currency) => change({ currency })}
          />
        </View>
        <InputWithLabel
          inputRef={quantityField}
          title={product.quantity()}
          inputMode="numeric"
          maxLength={9}
          disabled={isUnlimited}
          value={values.quantity ?? "0"}
          onChangeText={(typed) => change({ quantity: typed.replace(/\D/g, "") })}
          errorMessage={errorOf("quantity")}
        />
        <Checkbox
          isChecked={isUnlimited}
          onChange={(isChecked) => {
            // The entered number isn't remembered. With "3" in the field, ticking the box gives
            // null, and clearing it again gives "1".
            change({ quantity: isChecked ? null : "1" })
            if (!isChecked) focusLater(quantityField)
          }}
        >
          <Text>{product.noQuantityLimit()}</Text>
        </Checkbox>
        <InputWithLabel
          multiline
          title={product.shippingDescription()}
          maxLength={MAX_PRODUCT_SHIPPING_DESCRIPTION_LENGTH}
          value={values.shippingDescription}
          onChangeText={(shippingDescription) => change({ shippingDescription })}
          errorMessage={errorOf("shippingDescription")}
        />
        <PriceInput
          title={product.shippingPrice()}
          currency={values.currency}
          value={values.shippingPrice}
          onChangeText={(shippingPrice) => change({ shippingPrice })}
          errorMessage={errorOf("shippingPrice")}
        />
        <Checkbox
          isChecked={values.isTaxed}
          onChange={(isTaxed) => {
            // Passes on the flag alone, so the tax code and the rate aren't cleared here when the
            // box is cleared.
            change({ isTaxed })
            if (isTaxed) focusLater(taxField)
          }}
        >
          <Text>{product.taxes()}</Text>
        </Checkbox>
        {values.isTaxed && (
          <AnimatedView animation="slideInUpBig" duration={500} style={styles.taxes}>
            <InputWithLabel
              inputRef={taxField}
              title={product.taxCode()}
              placeholder={product.taxCode()}
              maxLength={50}
              value={values.taxCode}
              onChangeText={(taxCode) => change({ taxCode })}
              errorMessage={errorOf("taxCode")}
            />
            <DecimalInput
              title={product.taxFee()}
              unit="%"
              digits={3}
              value={values.taxFeePct}
              onChangeText={(taxFeePct) => change({ taxFeePct })}
              errorMessage={errorOf("taxFeePct")}
            />
          </AnimatedView>
        )}
        <FeeEstimate values={values} />
      </View>
    </WizardStep>
  )
}

type DetailsStepProps = StepProps & {
  /**
   * True if the wizard was opened without a product id. The price field then takes the focus.
   */
  isNew: boolean
  /** Whether the values are those of the service, and not only what this device has stored. */
  isCurrent: boolean
  /**
   * Takes no values, so what gets published is what the caller holds and not something this step
   * hands over.
   */
  publish: () => void
  isPublishing: boolean
}

/** The field is only enabled or shown after the next render. */
const focusLater = (field: { current: TextInput | null }) =>
  setTimeout(() => field.current?.focus(), 50)

/**
 * The entries growing and currency go to the inputs as they are, while the others are read from
 * the result of useStyles.
 */
const blocks = {
  fields: { gap: 16, paddingVertical: 8, paddingHorizontal: 16 },
  line: { flexDirection: "row", alignItems: "flex-start", gap: 16 },
  // Beside the price, even if there is an error below it.
  currency: { marginTop: 16 + 6 * SCALE },
  growing: { flex: 1 },
  taxes: { gap: 16 },
} satisfies StyleBlocks
