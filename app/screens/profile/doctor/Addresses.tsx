/*
 * Lists a doctor's office addresses and lets the owner add, change and delete them in an editor.
 * Saving and deleting both hand `changeAddresses` a function that derives the new list from the
 * current one, rather than from the list on the screen. Both keep the rule that the address at
 * index 0 is the main one.
 */
import { useApi, useApiWithState } from "@/data/hooks"
import { type Address, AddressServerJSONSchema } from "@/data/protocol"
import { common, failureAlert, noop } from "@/foundation"
import { useCloseScreen } from "@/platform/navigation"
import { editValue } from "@/screens/edit"
import {
  AddressForm,
  type AddressFormValue,
  copyWithBanner,
  Icon,
  LinkRow,
  TypeTipMessage,
} from "@/ui"
import type { ReportingProfileProps } from "../ProfileProps"
import { ValueLine } from "../ValueLine"
import { officeTexts as texts } from "./texts"

/** The addresses of the doctor's office. The first one is the main address. */
export const Addresses = ({ user, isOwn, showBanner }: ReportingProfileProps) => {
  const changeAddresses = useApi("changeAddresses")
  const stored = user.addresses.map(readAddress)

  // An index just past the end means a new address: with two stored, `edit(1)` changes the second
  // and `edit(2)` adds a third.
  const edit = (index: number) => {
    const isNew = index === stored.length
    const address = stored[index] ?? { isMain: index === 0, country: "US", state: "AL" }
    // Sets `isMain` anew by position, so deleting the main address promotes the next one.
    const remove = () =>
      changeAddresses((current) =>
        current
          .filter(({ id }) => id !== address.id)
          .map((other, at) => ({ ...other, isMain: at === 0 })),
      )
    /** The service has one of these already if the answer to an earlier press got lost. */
    const sent: AddressFormValue[] = []
    return editValue<AddressFormValue>({
      title: address.isMain
        ? texts.mainAddress()
        : texts.secondaryAddress({ index: isNew ? "" : index }),
      headerAction: !isNew && <DeleteButton remove={remove} />,
      value: address,
      isSame,
      renderField: ({ onSetValue }) => <AddressForm address={address} onSetValue={onSetValue} />,
      save: async (changed) => {
        // Refuses an incomplete address before anything is sent or remembered.
        if (!AddressServerJSONSchema.isValidSync(changed))
          throw new Error(texts.addAddressActionError())
        // Has to happen before the request, because an attempt whose answer gets lost must be
        // remembered too.
        sent.push(changed)
        await changeAddresses((current) => {
          // A new address has no id yet, so it is recognised by its content. A repeated press then
          // replaces the earlier copy instead of adding a second one.
          const known = current.findIndex((one) =>
            isNew ? sent.some((earlier) => isSame(one, earlier)) : one.id === address.id,
          )
          // With two addresses and no match, `at` is 2 and the address is appended; a match at 1
          // replaces that entry. An address that was deleted elsewhere in the meantime is appended
          // as well.
          const at = known < 0 ? current.length : known
          return current.toSpliced(at, 1, { ...changed, isMain: at === 0 })
        })
        showBanner({ type: TypeTipMessage.Success, message: common.saved() })
      },
    })
  }
  return (
    <>
      {stored.map((address, index) => {
        const text = describe(address)
        return (
          <ValueLine
            key={address.id}
            headlineText={address.isMain ? texts.mainAddress() : texts.secondaryAddress({ index })}
            text={text}
            onPress={isOwn ? () => edit(index) : noop}
            onLongPress={() => copyWithBanner(text, showBanner)}
          />
        )
      })}
      {isOwn && (
        <LinkRow
          text={texts.addAddressAction()}
          icon="plus-bold"
          onPress={() => edit(stored.length)}
        />
      )}
    </>
  )
}

/** Deletes the address that is being edited, and closes the editor. */
const DeleteButton = ({ remove }: { remove: () => Promise<unknown> }) => {
  // `run` reports a failure in its result and doesn't throw. `isRunning` blocks a second press.
  const [run, isRunning] = useApiWithState(remove)
  const close = useCloseScreen()
  const press = async () => {
    const [, failure] = await run()
    // After a failure the editor stays open, so the user can try again.
    if (failure) failureAlert(failure)
    else await close()
  }
  return (
    <Icon
      name="trash"
      size={20}
      color="$toolbarColor"
      accessibilityLabel={common.delete()}
      disabled={isRunning}
      onPress={press}
    />
  )
}

/**
 * Optional fields can be null in the record, while the form expects undefined.
 */
const readAddress = (address: Address): AddressFormValue => ({
  id: address.id,
  houseNumber: address.houseNumber,
  streetName: address.streetName,
  apartmentNumber: address.apartmentNumber ?? undefined,
  cityName: address.cityName,
  state: address.state ?? undefined,
  zipCode: address.zipCode,
  country: address.country,
  isMain: address.isMain,
})

const describe = (address: AddressFormValue): string => {
  // Missing parts of the region leave no double spaces: without a state, it reads like "10115 DE".
  // The apartment number isn't part of the text.
  const { houseNumber, streetName, cityName, state, zipCode, country } = address
  const region = [state, zipCode, country].filter(Boolean).join(" ")
  return `${houseNumber} ${streetName}, ${cityName}, ${region}`
}

/** Empty fields can be missing, null or "". */
const isSame = (one: AddressFormValue, other: AddressFormValue): boolean =>
  FIELDS.every((key) => (one[key] || "") === (other[key] || ""))

/**
 * Leaves out `id`, which a new address lacks, and `isMain`, which follows from the position.
 */
const FIELDS = [
  "country",
  "zipCode",
  "state",
  "houseNumber",
  "cityName",
  "apartmentNumber",
  "streetName",
] as const
