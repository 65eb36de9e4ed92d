/*
 * Shows a saved subscription plan as read-only fields and offers deactivation as the one action on
 * it. The plan becomes form values through readPlan, and PlanFields displays them disabled.
 * Pressing the row opens a confirmation, and only its destructive button sends the request. The
 * outcome then goes either to failureAlert or to onDeactivated.
 */
import { View } from "react-native"
import { useApi, useApiWithState } from "@/data/hooks"
import type { ProductPrice } from "@/data/protocol"
import { common, failureAlert } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { InfoMark, LinkRow, SettingsScreen, type StyleBlocks, useForm, useStyles } from "@/ui"
import { PlanFields } from "./PlanFields"
import { planSchema, readPlan } from "./planValues"
import { texts } from "./texts"

export const SavedPlan = ({ plan, onDeactivated }: SavedPlanProps) => {
  const [styles] = useStyles([blocks])
  const form = useForm(planSchema, readPlan(plan))
  // While a request is under way, isRunning disables the row below, so a second one can't be
  // started from it.
  const [deactivate, isRunning] = useApiWithState(useApi("deactivateProductPrice"))
  const confirm = () =>
    showAlert({
      title: texts.deactivateTitle(),
      message: texts.deactivateDescriptionAlert(),
      buttons: [
        { label: common.cancel(), role: "cancel" },
        {
          label: common.deactivate(),
          role: "destructive",
          onPress: async () => {
            // A failure arrives as the second item of the result. onDeactivated has to wait for a
            // result without one, or the caller would be told that a plan is gone while it is
            // still offered.
            const [, failure] = await deactivate({ id: plan.id })
            if (failure) failureAlert(failure)
            else await onDeactivated()
          },
        },
      ],
    })
  return (
    <SettingsScreen title={texts.headlineDeactivate()} testID="add_product_price">
      <View style={styles.fields}>
        <PlanFields form={form} disabled />
      </View>
      <View style={styles.separator} />
      <LinkRow
        text={
          <>
            {texts.deactivateOption()}
            <InfoMark text={texts.deactivateDescriptionTooltip()} />
          </>
        }
        icon="trash-bold"
        disabled={isRunning}
        onPress={confirm}
        testID="deactivate"
      />
    </SettingsScreen>
  )
}

type SavedPlanProps = { plan: ProductPrice; onDeactivated: () => Promise<void> }

const blocks = {
  fields: { gap: 16, paddingVertical: 8, paddingHorizontal: 16 },
  separator: { height: 1, marginVertical: 8, backgroundColor: "$neutralLighterColor" },
} satisfies StyleBlocks
