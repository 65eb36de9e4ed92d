import { useApi } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { common, UserAchType } from "@/foundation"
import { editValue } from "@/screens/edit"
import { AchForm, type AchFormProps, type AchFormValue, LinkRow, TypeTipMessage } from "@/ui"
import { PrivacyHint } from "../PrivacyHint"
import type { ReportingProfileProps } from "../ProfileProps"
import { ProfileSection } from "../ProfileSection"
import { ValueLine } from "../ValueLine"
import { bankTexts } from "./texts"

/** The US bank account that receives the doctor's payouts. Only the doctor sees it. */
export const BankAccount = ({ user, showBanner }: ReportingProfileProps) => {
  const updateProfile = useApi("updateProfile")
  const stored = readAccount(user)
  const { bankName, accountNumber, routingNumber, achAccountType } = stored
  const edit = (focusKey?: AchFormProps["focusKey"]) =>
    editValue<AchFormValue>({
      title: bankTexts.title(),
      value: {
        bankName: bankName ?? "",
        accountNumber: accountNumber ?? "",
        routingNumber: routingNumber ?? "",
        repeatAccountNumber: accountNumber ?? "",
        achAccountType: achAccountType ?? UserAchType.CHECKING_ACCOUNT,
      },
      isSame: (initial, current) => SAVED_FIELDS.every((key) => initial[key] === current[key]),
      renderField: ({ onSetValue }) => (
        <AchForm {...stored} focusKey={focusKey} onSetValue={onSetValue} />
      ),
      save: async ({ repeatAccountNumber, ...account }) => {
        if (Object.values(account).includes("")) throw new Error(bankTexts.errorFields())
        if (account.accountNumber !== repeatAccountNumber)
          throw new Error(bankTexts.errorRepeatAccountNumber())
        await updateProfile(account)
        showBanner({ type: TypeTipMessage.Success, message: common.saved() })
      },
    })

  const isEmpty = !Object.values(stored).some(Boolean)
  const isChecking = achAccountType === UserAchType.CHECKING_ACCOUNT
  return (
    <ProfileSection title={bankTexts.title()} hint={<PrivacyHint />}>
      {isEmpty ? (
        <LinkRow text={bankTexts.description()} icon="pencil" onPress={() => edit()} />
      ) : (
        <>
          <ValueLine
            headlineText={common.accountType()}
            text={isChecking ? common.checkingAccount() : common.savingsAccount()}
            onPress={() => edit()}
          />
          <ValueLine
            headlineText={common.routingNumber()}
            text={routingNumber}
            onPress={() => edit("routingNumber")}
          />
          <ValueLine
            headlineText={common.accountNumber()}
            text={accountNumber}
            onPress={() => edit("accountNumber")}
          />
          <ValueLine
            headlineText={common.bankName()}
            text={bankName}
            onPress={() => edit("bankName")}
          />
        </>
      )}
    </ProfileSection>
  )
}

const SAVED_FIELDS = ["bankName", "accountNumber", "routingNumber", "achAccountType"] as const

const readAccount = (user: User) => ({
  bankName: user.bankName ?? undefined,
  accountNumber: user.accountNumber ?? undefined,
  routingNumber: user.routingNumber ?? undefined,
  achAccountType: user.achAccountType ?? undefined,
})
