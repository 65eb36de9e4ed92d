/*
 * Draws the page for the name and the description, whose texts come from the values and go back
 * through change. Errors in these two fields withhold the next step, while those of later pages,
 * such as a missing price, don't.
 */
import { View } from "react-native"
import { MAX_PRODUCT_DESCRIPTION_LENGTH, MAX_PRODUCT_NAME_LENGTH, product } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { InputWithLabel, type StyleBlocks, useStyles, WizardStep } from "@/ui"
import { findErrors } from "./productValues"
import type { StepProps } from "./StepProps"
import { texts } from "./texts"

/** Asks for the name and the description of the product. */
export const InfoStep = ({ frame, values, changes, change, toNextStep, isNew }: InfoStepProps) => {
  const [styles] = useStyles([blocks])
  const errors = findErrors(values)
  // Builds what both inputs have in common. The message waits until the field is among the
  // changes, but the error behind it disables the button from the start.
  const field = (name: "name" | "description") => ({
    title: product[name](),
    value: values[name],
    // Blanks are cut at the start only. Cutting them at the end as well would swallow the space in
    // "Rye bread" while it is being typed.
    onChangeText: (text: string) => change({ [name]: text.trimStart() }),
    errorMessage: name in changes ? errors[name] : undefined,
    testID: `product_${name}_input`,
  })
  return (
    <WizardStep
      {...frame}
      buttons={[
        {
          title: texts.cancel(),
          style: "cancel",
          action: Navigation.back,
        },
        {
          title: texts.next(),
          action: errors.name || errors.description ? undefined : toNextStep,
        },
      ]}
    >
      <View style={styles.fields}>
        <InputWithLabel
          {...field("name")}
          autoFocus={isNew}
          isWrapped
          onChangeText={(name) => change({ name: name.trimStart() })}
          maxLength={MAX_PRODUCT_NAME_LENGTH}
        />
        <InputWithLabel
          {...field("description")}
          multiline
          maxLength={MAX_PRODUCT_DESCRIPTION_LENGTH}
        />
      </View>
    </WizardStep>
  )
}

type InfoStepProps = StepProps & { isNew: boolean }

const blocks = {
  fields: { gap: 16, paddingVertical: 8, paddingHorizontal: 16 },
} satisfies StyleBlocks
