import { View } from "react-native"
import { useApi, useApiWithState } from "@/data/hooks"
import type { ProductPrice } from "@/data/protocol"
import { common, failureAlert } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { InfoMark, LinkRow, SettingsScreen, type StyleBlocks, useForm, useStyles } from "@/ui"
import { messages } from "./messages"
import { PlanFields } from "./PlanFields"
import { planSchema, readPlan } from "./planValues"

export const SavedPlan = ({ plan, onDeactivated }: SavedPlanProps) => {
  const [styles] = useStyles([blocks])
  const form = useForm(planSchema, readPlan(plan))
  const [deactivate, isRunning] = useApiWithState(useApi("deactivateProductPrice"))
  const confirm = () =>
    showAlert({
      title: messages.deactivateTitle(),
      message: messages.deactivateDescriptionAlert(),
      buttons: [
        { label: common.cancel(), role: "cancel" },
        {
          label: common.deactivate(),
          role: "destructive",
          onPress: async () => {
            const [, failure] = await deactivate({ id: plan.id })
            if (failure) failureAlert(failure)
            else await onDeactivated()
          },
        },
      ],
    })
  return (
    <SettingsScreen title={messages.headlineDeactivate()} testID="add_product_price">
      <View style={styles.fields}>
        <PlanFields form={form} disabled />
      </View>
      <View style={styles.separator} />
      <LinkRow
        text={
          <>
            {messages.deactivateOption()}
            <InfoMark text={messages.deactivateDescriptionTooltip()} />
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
