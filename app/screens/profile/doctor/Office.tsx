import { boolean, object } from "yup"
import { useApi } from "@/data/hooks"
import { common, failureAlert, noop, OpenAppType, openApp, parsePhoneNumber } from "@/foundation"
import { editValue } from "@/screens/edit"
import { copyWithBanner, InputPhone, type PhoneInputValue, TypeTipMessage } from "@/ui"
import type { ReportingProfileProps } from "../ProfileProps"
import { ProfileSection } from "../ProfileSection"
import { ValueLine } from "../ValueLine"
import { Addresses } from "./Addresses"
import { officeTexts as texts } from "./texts"

/**
 * How to reach the doctor's office. A long press calls the phone number, and copies the fax number
 * or an address.
 */
export const Office = (profile: ReportingProfileProps) => {
  const { user, showBanner } = profile
  const { phone, fax } = user
  const call = (number: string) =>
    openApp(OpenAppType.TEL, { recipients: [number] }).catch(failureAlert)
  return (
    <ProfileSection title={texts.title()}>
      <NumberLine {...profile} field="phone" onLongPress={() => phone && call(phone)} />
      <NumberLine
        {...profile}
        field="fax"
        onLongPress={() => fax && copyWithBanner(fax, showBanner)}
      />
      <Addresses {...profile} />
    </ProfileSection>
  )
}

const NumberLine = ({ user, isOwn, showBanner, field, onLongPress }: NumberLineProps) => {
  const updateProfile = useApi("updateProfile")
  const stored = user[field] ?? undefined
  const edit = () =>
    editValue({
      title: texts[field](),
      value: readNumber(stored),
      schema: numberSchema,
      isSame: isSameNumber,
      renderField: ({ onSetValue }) => <InputPhone phone={stored} onSetValue={onSetValue} />,
      save: async ({ callingCode, phone }) => {
        await updateProfile({ [field]: `+${callingCode}${phone}` })
        showBanner({ type: TypeTipMessage.Success, message: common.saved() })
      },
    })
  return (
    <ValueLine
      headlineText={texts[field]()}
      text={stored || "-"}
      onPress={isOwn ? edit : noop}
      onLongPress={onLongPress}
    />
  )
}

type NumberLineProps = ReportingProfileProps & { field: "phone" | "fax"; onLongPress: () => void }

type PhoneNumber = Partial<PhoneInputValue>

const readNumber = (stored = ""): PhoneNumber => {
  const number = parsePhoneNumber(stored)
  return { callingCode: number?.countryCallingCode, phone: number?.nationalNumber }
}

/** While there is no number, choosing a country is not a change. */
const isSameNumber = (initial: PhoneNumber, current: PhoneNumber): boolean =>
  initial.phone === current.phone && (!current.phone || initial.callingCode === current.callingCode)

const numberSchema = object({
  isPhoneValid: boolean().isTrue(() => texts.phoneValidationError()),
})
