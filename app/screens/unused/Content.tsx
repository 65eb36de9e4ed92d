/*
 * Walks the author of a post through one or two steps and hands the choice to `onSend`. The first
 * step picks the rule; the second, for paid posts alone, asks for the price. `submit` checks the
 * price, sends the choice, saves it as the room's rule if asked to, and finally calls `onHide`, so
 * the owner of the dialog closes it. The state is filled from `message` when the component mounts,
 * and a later change of that prop doesn't reset it.
 */
import { useState } from "react"
import { View } from "react-native"
import { useApi } from "@/data/hooks"
import type { Message, Room } from "@/data/protocol"
import {
  Currency,
  common,
  failureAlert,
  isValidCost,
  PaymentRule,
  SCALE,
  SUPPORTED_CURRENCIES,
} from "@/foundation"
import { Button, Checkbox, PriceInput, type StyleBlocks, Text, useStyles } from "@/ui"
import { Selection } from "./Selection"
import { texts } from "./texts"

/** Asks whether the post is free and then, for a paid post, for its price. */
export const Content = ({ message, room, isCreator, onHide, onSend }: ContentProps) => {
  const [styles] = useStyles([blocks])
  const updateRoom = useApi("updateRoom")
  // An unknown or absent currency falls back to dollars.
  const currency = SUPPORTED_CURRENCIES.find((one) => one === message?.currency) ?? Currency.USD
  const [rule, setRule] = useState(message?.paymentRule ?? PaymentRule.FREE)
  // Editing a paid post skips the choice and starts at the price.
  const [isCostStep, setCostStep] = useState(rule === PaymentRule.PAID)
  const [cost, setCost] = useState(message?.viewCost ? String(message.viewCost) : "")
  const [isRefused, setRefused] = useState(false)
  const [isRemembered, setRemembered] = useState(false)
  const [isBusy, setBusy] = useState(false)

  const submit = async () => {
    const viewCost = Number(cost)
    // `Number("")` is 0, so an empty field is checked like a typed zero. A refusal lasts until the
    // text changes.
    if (rule === PaymentRule.PAID && !isValidCost(viewCost)) return setRefused(true)
    const { id, uuid, roomId, topicId } = message ?? {}
    // Undefined for a new post; spreading that below adds no keys.
    const post = message && { id, uuid, roomId, topicId }
    // A rule that is neither free nor paid sends nothing: a post for subscribers keeps its rule,
    // and the dialog just closes.
    if (rule === PaymentRule.FREE) onSend({ ...post, paymentRule: rule })
    if (rule === PaymentRule.PAID) onSend({ ...post, paymentRule: rule, viewCost })
    if (isRemembered) {
      setBusy(true)
      // The post is on its way already, so the dialog closes anyway.
      await Promise.resolve(updateRoom({ id: room.id, paymentRule: rule })).catch(failureAlert)
    }
    onHide()
  }
  return (
    <View style={styles.box}>
      <Text role="heading" style={styles.title}>
        {isCostStep ? texts.viewingCost() : common.thisPostIs()}
      </Text>
      {isCostStep ? (
        <PriceInput
          autoFocus
          accessibilityLabel={texts.viewingCost()}
          value={cost}
          onChangeText={(typed) => {
            setCost(typed)
            // The button is disabled after a refusal, so typing has to enable it again.
            setRefused(false)
          }}
          onSubmitEditing={submit}
          currency={currency}
          errorMessage={
            isRefused ? common.paymentError({ type: common.cost(), currency }) : undefined
          }
        />
      ) : (
        <Selection type={rule} onChange={setRule} />
      )}
      {!isCostStep && isCreator && !message && (
        <View style={styles.remember}>
          <Checkbox size={22} isChecked={isRemembered} onChange={setRemembered}>
            <Text>{texts.remember()}</Text>
          </Checkbox>
        </View>
      )}
      <View style={styles.buttons}>
        <Button
          type="clear"
          title={common.cancel()}
          onPress={onHide}
          containerStyle={blocks.button}
        />
        <Button
          color="primary"
          title={rule === PaymentRule.FREE ? common.post() : common.next()}
          loading={isBusy}
          disabled={isRefused}
          onPress={() => (isCostStep || rule !== PaymentRule.PAID ? submit() : setCostStep(true))}
          containerStyle={blocks.button}
        />
      </View>
    </View>
  )
}

export type ContentProps = {
  /** The post to edit. Without it, the choice is for a new one. */
  message?: Message
  room: Pick<Room, "id">
  /** The viewer created the room, so the choice can become the rule for its new posts. */
  isCreator: boolean
  onHide: () => void
  onSend: (choice: PostPaymentChoice) => void
}

/**
 * A price exists only with the rule `PAID`. The ids are there when an existing post was edited.
 */
export type PostPaymentChoice = Partial<Pick<Message, "id" | "uuid" | "roomId" | "topicId">> &
  ({ paymentRule: "FREE" } | { paymentRule: "PAID"; viewCost: number })

const blocks = {
  box: {
    gap: 12,
    width: 280 * SCALE,
    maxWidth: "100%",
    padding: 16,
    borderRadius: 12,
    backgroundColor: "#fff",
  },
  title: { color: "$darkColor", fontSize: "$largeFontSize", fontWeight: "bold" },
  remember: { paddingTop: 12, borderTopWidth: 1, borderTopColor: "$neutralLighterColor" },
  buttons: { flexDirection: "row", gap: 8 },
  button: { flex: 1 },
} satisfies StyleBlocks
